#pragma once

#include "client/app/loading/UnifiedSceneBase.h"
#include "client/app/modules/ModuleManager.h"
#include "client/login/PatchWindow.h"
#include "client/ui/drag/TestClick.h"
#include "client/ui/messages/LoginMessageWindow.h"
#include "client/ui/tabs/TabMenu.h"
#include "engine/audio/AudioClip.h"
#include "engine/ui/Button.h"

namespace game {

class LoginSceneUI;

// The title screen. It brings the client up, from its first modules to the patch, then lets the player sign
// in, and leads him on to his characters. Whoever comes back to it begins anew.
class LoginScene : public UnifiedSceneBase, public ModuleManager::IModuleEventHandler {
public:
    Ref<Button> clientVersionObj; // ten quick taps copy the device's name
    Ref<Label> clientVersionText;
    Ref<LoginMessageWindow> messageWnd;
    Ref<PatchWindow> patchWindow;             // until the patch is done
    Ref<Button> Btn_TestChangeServer;         // lets testers choose other servers, after three quick taps
    Ref<Label> tmp_serverStack;               // these
    Ref<TabMenu> bgm2;                        // switches the music of this scene
    Ref<AudioClip> patchBgmPre, patchBgmLoop; // during a download: the first one once, then the other

    static LoginScene* instance(); // none in another scene

    Routine MoveToNextScene(); // the player is signed in

    void SetBGM(bool val);     // the player's choice, which is kept
    void SetMuteBGM(bool val); // something that lies over this scene has sounds of its own
    void resetPlayBgmTrack();  // a download begins

    SceneType sceneType() const override { return SceneType::LoginScene; }
    Routine onPreLoad(std::function<void()>) override { co_return; }
    void onPostLoad() override {}

    void OnPreload(ModuleBase<>& module) override;
    void OnPostload(ModuleBase<>& module) override;
    void OnLog(const std::string& log) override;
    void OnError(const std::string& errorType, const std::string& error, ErrorNextAction nextAction) override;
    void OnNotice(const std::string& msg) override { messageWnd->Show(msg); }

    void onCreate() override;
    void onStart() override { startForLife(DoStart()); }
    COMPONENT

private:
    Routine DoStart();
    Routine Initialize();
    void RefreshBgm() const;
    void showLogin();
    void deviceIDShow();
    void InvalidateServerStack();
    Routine ChangeServerStack();

    Ref<LoginSceneUI> loginSceneUI_; // once there is no more to load
    bool bgmMuted_ = false;
    TestClick testChangeServerClick_{3, 1};
    uint32_t deviceCheckStartUsec_ = 0;
    int32_t deviceCheckCount_ = 0;
};

} // namespace game
