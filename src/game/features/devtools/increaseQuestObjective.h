// Advances quests without playing, by simulating gameplay events.
#pragma once

class QuestBase;

/// Sends the quest model one event of the kind that this quest counts. Like a real event, it reaches every active
/// quest. An event that needs the room's stake is not sent without a room.
void increaseQuestObjective(const QuestBase& quest);
