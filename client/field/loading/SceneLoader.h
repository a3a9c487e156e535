#pragma once

#include <string>

#include "client/app/loading/SceneType.h"
#include "core/generic/Event.h"
#include "engine/objects/Component.h"

namespace game {

class FieldData;
class GameClient;
class LoadingUI;

// The one way from scene to scene. It stays when scenes change, but a new one takes its place whenever a
// battle begins on the map that is there already. Everything static goes to the present one.
class SceneLoader : public Component {
public:
    static SceneLoader& instance(); // made when it is first asked for

    // Leaves the present scene for that one, with a field for the field's map. It returns at once: the
    // loading screen does the work. What it still does for another scene is given up; the same one again
    // changes nothing. Before there is an AssetLoader everything leads to the login scene.
    static void Load(SceneType scene, const FieldData* fieldData = nullptr,
                     const std::string& globalServerAddr = {});
    // Moves to a field. On the map that is there already only the stage changes. The address is that of the
    // global server where the field is; empty for the character's own server.
    static void LoadBattle(const std::string& fieldId, const std::string& globalServerAddr = {});
    // Restarts the battle on the present map.
    static void Reboot(SceneType nextSceneType, const FieldData* nextFieldData);
    // Takes the player wherever that server puts the character, from now on. Once is enough.
    static void followServer(GameClient& client);

    // What can be done again from the title screen. The player reads what went wrong, and gets there however
    // he closes the box, unless he is on his way elsewhere by then.
    static Routine leadToTitle(std::string error);

    // The battle's modules hear of its end before the battle goes.
    static void endBattle(SceneType nextSceneType, const FieldData* nextFieldData, bool rebooting);

    static Event<SceneType> asked; // for that scene, also by a load that is dropped
    int32_t loadCount = 0;         // of loads and restarts, also of those that were dropped
    // Of the last load that began. None at first on a map.
    SceneType CurrentSceneType() const { return _currentSceneType; }
    SceneType PrevSceneType = SceneType::None; // before that

    void OnLowMemory(); // the loading screen goes unless it is shown

    void onCreate() override;

private:
    void begin(SceneType scene, const FieldData* fieldData, const std::string& globalServerAddr);
    void leaveScene(SceneType scene);
    LoadingUI* loadingUI(); // none when its template is damaged

    inline static Ref<SceneLoader> _instance;
    SceneType _currentSceneType = SceneType::None;
    std::string loadingKey; // of the last load that began: a field's id or the scene's name
    Ref<LoadingUI> _loadingUI;
};

} // namespace game
