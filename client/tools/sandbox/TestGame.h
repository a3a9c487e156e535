#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/app/modules/TaskToken.h"
#include "core/ids/Uid.h"
#include "core/values/RaceType.h"
#include "data/items/ItemType.h"
#include "engine/objects/Component.h"
#include "engine/scene/Material.h"

namespace game {

class BattleStage;
class CameraClick;
class FieldData;
class Monster;
class OfflineBattle;
class TestBattleSceneParam;

namespace Sandbox {

GAME_ENUM(OverrideMaterialType, None, Material, Shader)

// Battles without a server, in a scene of their own, where developers try out skills: a hero with all of his
// class fights monsters by himself, until the player takes over, and again when one side is dead. Ordinary
// play only asks whether there is one.
class TestGame : public Component {
public:
    struct Spawn {
        std::string presetId; // a ready-made character in place of a new one, empty for none
        RaceType race;
        int32_t level = 1;
        ItemType costume{};               // that it wears, none for none
        std::string petType, vehicleType; // empty for none
        int32_t skillLevel = 1;           // of skills without levels of their own
        void authored(Authored& fields);
    };
    // How pictures of what heroes wear are taken.
    struct CaptureSetting {
        struct OverrideMaterial {
            OverrideMaterialType type = OverrideMaterialType::None;
            Ref<Material> material;
            void authored(Authored& fields);
        };
        bool active = false;
        Ref<CameraClick> cameraClick;
        OverrideMaterial defaultModelMaterial, equipMaterial; // of the body, and of the costume
        bool vehicleCapture = false;                          // his mount alone
        void authored(Authored& fields);
    };

    // --- Set by its scene ---
    uint64_t HeroPartyId = Uid::genUnique();
    bool showHudAlways = false;
    std::vector<Spawn> my;      // the first is the hero
    std::vector<Spawn> enemies; // whom he fights
    Ref<BattleStage> stage;
    CaptureSetting captureSetting;

    inline static std::string heroRace; // a start option: his class in place of the scene's; empty for that

    // The test game of the scene which was there when somebody first asked; none in ordinary play.
    static TestGame* instance();
    static void OnLoad(); // the program starts: the next one to ask looks again

    Routine Init(TaskToken taskToken);
    void Reset();                                           // begins anew, with the tables as they are now
    void Clear();                                           // ends the battle
    OfflineBattle* battle() const { return battle_.get(); } // none before Init has ended
    TestBattleSceneParam* sceneParam() const;               // of the stage, or none

    // --- Who fights. They need a battle ---
    Monster& createPlayerTeam(const Spawn& spawn);
    Monster* createPlayerPet(const std::string& petType, Monster& owner); // none for an unknown type
    void StartCaptureSetting(Monster& monster) const;

    // The places of a path as somebody sees them who looks along it.
    static std::vector<Vector3> GetRotatedPoints(const SceneObject& target, const std::vector<Vector3>& path);

    TestGame();
    ~TestGame() override;
    void onStart() override;
    void onFrame() override;
    void onDestroy() override;
    COMPONENT

private:
    Routine DoInit(TaskToken taskToken);
    void begin();
    void addEnemies();
    void learnSkills(const Spawn& spawn) const;
    Vector3 spawnPoint() const;
    Routine beginAgain(int32_t winner);

    const FieldData* ground_ = nullptr;
    std::unique_ptr<OfflineBattle> battle_;
    Ref<SceneObject> root_; // of the views
    Running init_, again_;
};

} // namespace Sandbox
} // namespace game
