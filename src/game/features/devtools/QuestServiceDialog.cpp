#include "game/features/devtools/QuestServiceDialog.h"

#include "game/GameManager.h"
#include "game/features/devtools/ServicePanel.h"
#include "game/features/devtools/increaseQuestObjective.h"
#include "game/features/rewards/UpdateLobbyBarsTrueValue.h"
#include "game/models/Player.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/quests/QuestStyle.h"
#include "game/models/quests/QuestType.h"

namespace {

constexpr double PICKER_WIDTH = 370;
constexpr Color NO_QUEST_COLOR = 0x808080;

QuestModel* questModel()
{
    return gameManager()->questModel();
}

std::string objectiveLabel(const QuestBase& quest)
{
    return quest.type() + " " + std::to_string(quest.getProgress()) + "/" + std::to_string(quest.goal());
}

ServicePanel::RowState rowState(const QuestBase* quest)
{
    using enum ServicePanel::RowState;
    return !quest ? none : quest->isDebug() ? debug : quest->enabled() ? enabled : disabled;
}

/// Starts the quest. Null removes the active quest of this type.
void selectQuest(const char* type, QuestBase* quest)
{
    if (!Player::current())
        return;
    if (quest)
        questModel()->startQuest(quest);
    else
        questModel()->deactivateQuestByType(type);
}

}

QuestServiceDialog::QuestServiceDialog() : BaseDialog(DialogProperties::SERVICE_QUESTS) { }

QuestServiceDialog::~QuestServiceDialog() = default;

void QuestServiceDialog::initialize()
{
    BaseDialog::initialize();
    panel_ = addToFadeList(addChild(make<ServicePanel>()));
    addQuestPicker(QuestType::EVENT_QUEST, "no event");
    addQuestPicker(QuestType::DAILY_QUEST, "no daily");
    addQuestPicker(QuestType::BONUS_QUEST, "no bonus");
    panel_->addDivider();
    questModel()->createQuestStyles();
    for (const char* type : QuestType::slotTypes)
        addObjectiveButton(type);
}

void QuestServiceDialog::addQuestPicker(const char* type, const std::string& placeholder)
{
    std::vector<ServicePanel::PickerItem> items;
    int selected = 0; // the row of the active quest, or else the placeholder
    for (const QuestModel::PickerEntry& entry : questModel()->debugGetQuestsByType(type, placeholder)) {
        const Ref<QuestBase> quest = entry.object;
        if (quest.get() == questModel()->getActiveQuestByType(type))
            selected = int(items.size());
        items.push_back({entry.text, rowState(quest), {this, [type, quest] { selectQuest(type, quest); }}});
    }
    panel_->addDropdownList(PICKER_WIDTH, items, selected);
}

void QuestServiceDialog::addObjectiveButton(const char* type)
{
    const Ref<QuestBase> quest = questModel()->getActiveQuestByType(type);
    if (!quest) {
        panel_->addButton("no quest", {}, NO_QUEST_COLOR);
        return;
    }
    const auto advance = [this, quest] {
        if (!Player::current())
            return;
        increaseQuestObjective(*quest);
        refreshLabels();
    };
    objectiveButtons_[type] =
        panel_->addButton(objectiveLabel(*quest), {this, advance}, quest->style()->backgroundColor);
}

void QuestServiceDialog::refreshLabels()
{
    for (const auto& [type, button] : objectiveButtons_)
        if (const QuestBase* quest = questModel()->getActiveQuestByType(type))
            button->setText(objectiveLabel(*quest));
    invalidate(SIZE);
}

void QuestServiceDialog::resize()
{
    BaseDialog::resize();
    panel_->fit(*this, background()->y() + background()->height());
}

void QuestServiceDialog::close()
{
    BaseDialog::close();
    make<UpdateLobbyBarsTrueValue>(0.5)->execute();
}
