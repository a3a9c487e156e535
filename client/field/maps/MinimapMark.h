#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <utility>

#include "core/generic/Enum.h"
#include "core/math/Vector3.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Slider.h"

namespace game {

class Entity;
class FieldData;
class LobbyNpc;
class NpcPointData;
namespace NetMsg {
class PartyMemberState;
}

// Somebody or something on a minimap.
class MinimapMark : public Component {
public:
    // What it stands for. A battle between servers gives its own kinds to its towers and units.
    GAME_NESTED_ENUM(MarkType, None, Hero, Enemy, QuestTarget, WarpPointIn, Npc, MonsterSpawnArea, FieldBoss,
                     TmpTarget, Chaos, CastleBattleTowerPoint, NpcShop, Resource_Harvest, Resource_Fishing,
                     Resource_Mining, Flag, TeamMember, EventShop, Storm, DropBox, SkyLightTower, Identify,
                     Sell, NpcFamilyShop, DungeonBoss, GlobalMoba_MainTower_Red, GlobalMoba_MainTower_Blue,
                     GlobalMoba_SubTower_Red, GlobalMoba_SubTower_Blue, GlobalMoba_Player_Red,
                     GlobalMoba_Player_Blue, GlobalMoba_Minion_Red, GlobalMoba_Minion_Blue, GlobalMoba_Box,
                     GlobalMoba_Monster)
    // Where the label stands. Far goes with one of the others: an arrow then leads to it.
    enum LabelAlignment : int32_t { Top = 1, Bottom = 2, Far = 4 };

    // --- Set by its template ---
    MarkType markType = MarkType::None;
    Ref<Image> img; // one that catches the pointer makes the mark clickable
    Ref<Slider> buildSlider;
    Ref<Label> tmp_label;
    Ref<Rect> alignTarget;     // moves with the label
    Ref<SceneObject> farArrow; // between the mark and a label far from it

    // --- What it stands for: one of them ---
    std::shared_ptr<const NpcPointData> npc;
    Entity* entity = nullptr; // whoever sets it takes it back before that goes
    std::shared_ptr<NetMsg::PartyMemberState> partyMemberState;

    std::function<void(MinimapMark&)> callback; // a click
    Ref<LobbyNpc> lobbyNpc;                     // who stands at the point, once somebody has looked

    void reset(); // it stands for nobody

    bool isEntityMark() const { return entity; }
    bool isClickable() const { return img && img->catchesPointer; }
    void setEntity(Entity& shown); // the label of a boss counts down until he leaves
    void setPartyMember(std::shared_ptr<NetMsg::PartyMemberState> state) {
        partyMemberState = std::move(state);
    }

    // --- Its place ---

    // Where that field's map shows a place of the world. The origin without a field.
    void SetPos(const FieldData* fieldData, const Vector3& worldPos, float mapScale);
    void SetPos(const Vector3& pos); // on the map

    int32_t alignment() const { return align_; } // of LabelAlignment
    void setAlignment(int32_t align);
    // Moves a centred label into a map of that size.
    void ClipLabel(Vector2 size);

    // The colour of the side that has built the tower. The bar is seen while it builds.
    void SetTowerColor(int32_t teamFlag, float buildingRate);

    void onCreate() override;
    COMPONENT

private:
    // How far labels are from their marks. All have the same: that of the first one.
    inline static float initPos = 0;

    int32_t align_ = Top;
    std::optional<float> labelX_; // of a label that is not clipped
    // How the mark was placed last.
    const FieldData* fieldData_ = nullptr;
    Vector3 worldPos_;
    float mapScale_ = 0;
    bool placed_ = false;
};

} // namespace game
