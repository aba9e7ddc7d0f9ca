// The factory of the objective kinds.
#pragma once
#include "game/models/quests/QuestBase.h"

/// Returns null for an unknown objective type.
Ref<QuestBase> createQuest(const protocol::QuestDataMessage& message);
