#include "gallery/GalleryPage.h"
#include "gallery/galleryPlayer.h"
#include "game/GameManager.h"
#include "game/features/devtools/QuestServiceDialog.h"
#include "game/features/devtools/ServiceDialog.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/quests/QuestType.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "testing/questData.h"

namespace {

void show(GallerySheet& sheet, Ref<View> dialog)
{
    DialogsManager::closeAll();
    DialogsManager::setDialogsLayer(sheet.addChild(make<View>()));
    DialogsManager::addDialog(std::move(dialog));
}

const GalleryPage service{"service dialog", [](GallerySheet& sheet) {
    galleryPlayer();
    show(sheet, make<ServiceDialog>());
}, GalleryPage::Stage::game};

const GalleryPage quests{"service quests", [](GallerySheet& sheet) {
    galleryPlayer();
    protocol::StaticDataMessage data;
    *data.add_quests() = questTemplate(1, QuestType::EVENT_QUEST, "collectNBingos");
    *data.add_quests() = questTemplate(2, QuestType::DAILY_QUEST, "nDaubs");
    QuestModel* model = gameManager()->questModel();
    model->deserializeStaticData(data);
    for (const Ref<QuestBase>& quest : model->allQuests())
        model->startQuest(quest);
    show(sheet, make<QuestServiceDialog>());
}, GalleryPage::Stage::game};

}
