#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/login/characters/CreatePreviewWidget.h"
#include "client/widgets/CharacterDescWidget.h"
#include "client/widgets/ModelViewer.h"
#include "client/widgets/video/VideoClip.h"
#include "core/assets/AssetPath.h"

namespace game {

class ChrData;

// Makes a character: of which class, in what clothes, and its name.
class CreateWindow : public WidgetWindow {
public:
    Ref<CharacterDescWidget> desc;
    Ref<CreatePreviewWidget> preview;
    Ref<Button> Btn_ShowNamePopup, Btn_Confirm, Btn_Close;
    Ref<SmartGrid> chrs;      // the portraits
    Ref<SmartGrid> raceTypes; // the classes with the chosen portrait
    Ref<SceneObject> namePopup;
    Ref<TextInput> teamnameInput;
    Ref<Button> Btn_Cancel;       // in it
    Ref<ModelViewer> modelViewer; // may be absent: then the scene has one
    Ref<Image> imgBg;             // the same: there it is "bg_dark", if there is any
    Ref<VideoClip> videoClip;     // of the class; may be absent

    bool skipTutorial = false; // for developers

    const MonsterInfo* selected() const { return selected_.get(); } // as the character begins
    void selectCharacter(const RaceType& raceType);

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    const std::vector<TexturePath>& portraits();
    void OnChrSelected(const TexturePath& tex);
    void OnRaceTypeSelected(const ChrData& chrData);
    void CreateTempModel();

    void OnShowNamePopup();
    void OnConfirm();
    void create();
    void OnClose();
    void onBack();

    std::vector<TexturePath> portraits_;
    TexturePath selectedTex_;
    std::vector<const ChrData*> selectedRaceTypes_;
    std::shared_ptr<MonsterInfo> selected_;
};

} // namespace game
