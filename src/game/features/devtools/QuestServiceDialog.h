// The developers' quest tool: activates any quest template, and advances the active quests without playing.
#pragma once
#include "game/ui/dialogs/BaseDialog.h"

class Button;
class ServicePanel;

class QuestServiceDialog : public BaseDialog {
public:
    QuestServiceDialog();
    ~QuestServiceDialog() override;

    void resize() override;
    void close() override;

protected:
    void initialize() override;

private:
    void addQuestPicker(const char* type, const std::string& placeholder);
    /// Adds the button that advances the active quest of this type.
    void addObjectiveButton(const char* type);
    void refreshLabels();

    Ref<ServicePanel> panel_;
    std::map<std::string, Ref<Button>> objectiveButtons_; // by quest type
};
