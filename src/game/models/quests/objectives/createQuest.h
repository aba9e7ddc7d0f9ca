// Creates the QuestBase subclass that matches a quest's objective type.
#pragma once
#include "game/models/quests/QuestBase.h"

/// Returns null for an unknown objective type.
Ref<QuestBase> createQuest(const protocol::QuestDataMessage& message);
