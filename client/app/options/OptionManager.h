#pragma once

#include "client/app/modules/ModuleBase.h"
#include "client/app/options/SystemOption.h"

namespace game {

// The player's settings. Where nothing else is said, 1 is on and 0 is off.
class OptionManager : public ModuleBase<OptionManager> {
public:
    class Options {
        static void applyRefreshRate(int32_t value);
        static void applyShadow(int32_t value);
        static void applyAntialiasing(int32_t value);
        static void applyGrapicQuality(int32_t value);
        static void applyBgm(int32_t value);
        static void applySfx(int32_t value);
        static void applyVoice(int32_t value);
        static void chooseDownload(int32_t value);
        static void applyVibration(int32_t value);
        static void applyNotification(int32_t value);
        static void applyFixedGamePad(int32_t value);
        static void applySavingmode(int32_t value);

    public:
        std::vector<SystemOption*> all; // in this order

        SystemOption refreshRate{all, "refreshRate", 1, applyRefreshRate}; // 60 frames a second, else 30
        SystemOption shadow{all, "shadow", 1, applyShadow};
        SystemOption antialiasing{all, "antialiasing", 0,
                                  applyAntialiasing}; // samples for each pixel, 0 for the usual ones
        // Whose effects: 0 own, 1 the party's, 2 all.
        SystemOption myEffectOnly{all, "myEffectOnly", 2};
        SystemOption grapicQuality{all, "grapicQuality", 2, applyGrapicQuality}; // 0 low, 1 medium, 2 high
        SystemOption bgm{all, "bgm", 100, applyBgm};                             // volumes, up to 100
        SystemOption sfx{all, "sfx", 100, applySfx};
        SystemOption voice{all, "voice", 100, applyVoice};
        // ClientSaveData::AssetDownloadOption has the choice in force, which is also made before the game
        // begins.
        SystemOption downloadOption{all, "downloadOption", 0, nullptr, chooseDownload};
        SystemOption vibration{all, "vibration", 1, applyVibration};
        SystemOption notification{all, "notification", 1, applyNotification};
        SystemOption savingmode{all, "savingmode", 1, applySavingmode}; // see BatterySaver
        // Names and bars of combatants: 0 none, 1 the party's, 2 all.
        SystemOption hudvisible{all, "hudvisible", 2};
        SystemOption monsterHudVisible{all, "monsterHudVisible", 1};
        SystemOption petHudVisible{all, "petHudVisible", 1};
        SystemOption hidePlayer{all, "hidePlayer", 1}; // 0 hides other players
        SystemOption dmgvisible{all, "dmgvisible", 2}; // damage: 0 none, 1 of the own team, 2 all
        SystemOption fixedGamePad{all, "fixed_game_pad", 0, applyFixedGamePad}; // else it comes to the finger
        SystemOption skillVoice{all, "skillvoice", 1};                          // of others
        SystemOption grassVisible{all, "grassvisible", 1};
        SystemOption cameraShake{all, "camerashake", 1};
        SystemOption miniChatWorldOn{all, "miniChatWorldOn", 0}; // 1 leaves out lines from all over the world
        SystemOption hideCompleteRewards{all, "hideCompleteRewards", 1};
        SystemOption hudstatevisible{all, "hudstatevisible", 1};
        SystemOption autoQuestProgress{all, "autoQuestProgress", 0};
        SystemOption autoStoryProgress{all, "autoStoryProgress", 1};
        SystemOption storySpeed{all, "storySpeed", 100};               // 0 slow to 100 normal
        SystemOption monsterChatBalloon{all, "monsterChatBalloon", 0}; // 1 hides them
    };
    static Options options; // there before the manager, which puts them into effect

    Routine DoInit(TaskToken taskToken) override;
    void DoRelease() override {}

    // Puts all of them into effect, in order. The first that fails ends it.
    static void applyAll();
    // Whether other players are hidden on this field, or outside of all for none. Where players fight each
    // other they always show.
    static bool IsHidePlayer(const FieldData* field);
};

} // namespace game
