#pragma once

#include <memory>
#include <string>

#include "client/login/characters/SelectChrSlot.h"
#include "client/ui/windows/Parts.h"
#include "client/widgets/CharacterDescWidget.h"
#include "client/widgets/ModelViewer.h"

namespace game {

// The player's characters on a game server: he plays one, makes another one or deletes one.
class SelectWindow : public WidgetWindow, public SmartGrid::IDataProvider {
public:
    Ref<SmartGrid> slotGrid;
    Ref<CharacterDescWidget> desc;
    Ref<Label> tmp_chrname, tmp_lastSavedField;
    Ref<Button> Btn_Delete, Btn_DeleteConfirm, Btn_Confirm, Btn_GotoLogin;
    Ref<SceneObject> lockObj; // shown while a character is on its way into the game
    Ref<SceneObject> wndDeleteConfirm;
    Ref<Label> tmp_deletename;
    Ref<TextInput> deletenameInput;
    Ref<Button> Btn_Cancel; // in it
    Ref<ModelViewer> modelViewer;

    const std::shared_ptr<SimpleTeamInfo>& selectedTeam() const { return selectedTeam_; } // null for none
    bool Locked() const { return locked_; }

    void Show(bool show) override;
    void DoInvalidate() override;
    int32_t count() const override;
    void Set(int32_t idx, SceneObject& obj, bool force) override;

    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void setLocked(bool locked);
    void selectTeam(std::shared_ptr<SimpleTeamInfo> team);
    void selectFirst();
    void showCharacter();
    void createTempModel(const MonsterInfo& info);
    void checkButtons();
    void checkDeletedTeams();

    void OnSelected(const SelectChrSlot& slot);
    void OnConfirm();
    static Routine doLogin(uint64_t teamId, Ref<SelectWindow> window);
    void OnDelete();
    void OnDeleteConfirm();
    void OnGoToLogin();
    void onBack();

    bool locked_ = false;
    std::string loadFirstSeqName_; // that the next model plays first
    std::shared_ptr<SimpleTeamInfo> selectedTeam_;
    std::shared_ptr<MonsterInfo> selected_; // the same, as a unit
};

} // namespace game
