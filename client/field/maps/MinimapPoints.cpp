// What a minimap shows of a field's own points: gates, shops, people, places to gather.
#include <algorithm>

#include "client/battle/view/WorldProxy.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/net/session/CurrentBattle.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "data/craft/ResourceTable.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "engine/look/Look.h"

namespace game {

MinimapWidget::Points MinimapWidget::pointsOf(const FieldData& field) {
    Points points(field.npcs.begin(), field.npcs.end());
    // Shops of events come from the running world, so another field gives just its own points.
    if (CurrentBattle::getFieldData() != &field) return points;
    for (const auto& each : WorldProxy::instance()->npcs().points()) {
        // Compares the pointers, so a shop that the field has already listed is not added twice.
        if (each->npcType == NpcType::EventShop && !std::ranges::count(points, each)) points.push_back(each);
    }
    return points;
}

// None means that the point gets no mark, as for gates of quests, resources missing from the
// table, and kinds not named here.
static MinimapMark::MarkType markOf(const NpcPointData& point) {
    using enum MinimapMark::MarkType;
    switch (point.npcType) {
        case NpcType::WarpPointIn:
            return point.isForQuest() ? None : WarpPointIn;
        case NpcType::Normal:
            return Npc;
        case NpcType::NpcShop:
            return NpcShop;
        case NpcType::FamilyShop:
            return NpcFamilyShop;
        case NpcType::Identify:
            return Identify;
        case NpcType::Sell:
            return Sell;
        case NpcType::EventShop:
            return EventShop;
        case NpcType::ResourceSpawnArea: {
            const ResourceData* const resource = Data::ResourceTable()->Get(point.resourceId);
            if (!resource) return None;
            return resource->job == JobType::Mining ? Resource_Mining : Resource_Harvest;
        }
        case NpcType::FishingSpawnArea:
            return Resource_Fishing;
        case NpcType::CastleBattleTowerPoint:
            return CastleBattleTowerPoint;
        default:
            return None;
    }
}

// The order matters. labelWarp reads the mark's point and its place on the map, so both are set
// before it. The mark joins marks_ at the end, or a gate would find itself among its own
// neighbours.
void MinimapWidget::makePoint(const std::shared_ptr<const NpcPointData>& point) {
    const MarkType type = markOf(*point);
    const Mark mark = type == MarkType::None ? Mark() : pool().make(type);
    if (!mark) return;
    mark->npc = point;
    mark->SetPos(onMap(point->pos));
    EngineHelper::setActive(mark->tmp_label, type == MarkType::WarpPointIn);
    if (type == MarkType::WarpPointIn) labelWarp(*mark);
    // A second way to the same mark, by the uid of its point; dropPoints takes both away.
    if (type == MarkType::CastleBattleTowerPoint) towers_[point->uid()] = mark;
    const bool hasOwnIcon =
        type == MarkType::NpcShop || type == MarkType::EventShop || type == MarkType::Identify;
    if (hasOwnIcon) ApplyShopTypeInfoToMark(*point, *mark);
    // A copy of the handler, so one that is set later does not reach marks already made.
    if (mark->isClickable()) mark->callback = onMinimapMark;
    marks_.push_back(mark);
}

void MinimapWidget::ApplyShopTypeInfoToMark(const NpcPointData& npcPoint, MinimapMark& mark) {
    EngineHelper::setActive(mark.tmp_label, false);
    GUIHelper::setSprite(mark.img, npcPoint.shopIconImage);
    // A shop without an icon of its own gets the general sign.
    if (mark.img && !npcPoint.shopIconImage) mark.img->sign = Look::signOf("Shop");
}

// Names of gates near each other make way for each other.
void MinimapWidget::labelWarp(MinimapMark& mark) {
    if (!mark.tmp_label) return;
    const NpcPointData& gate = *mark.npc;
    mark.tmp_label->setText(gate.resourceId.empty()
                                ? FieldDescTool::buildFieldName(gate.arg)
                                : FieldDescTool::buildFieldWarpPointName(gate.resourceId));
    // Needs the text and the place to be set, since it measures the one and reads the other.
    mark.ClipLabel(Rect::of(*object()).size());

    constexpr float near = 100, veryNear = 50; // on the map
    const Vector3 place = mark.object()->localPosition();
    const auto distance = [&](const MinimapMark* other) {
        return Vector3::Distance(place, other->object()->localPosition());
    };
    std::vector<MinimapMark*> neighbours;
    // Finds just the gates made before this one. Each new gate makes way for those, and their
    // labels keep their alignment.
    for (const Mark& other : marks_) {
        const bool isGate = other && other->npc->npcType == NpcType::WarpPointIn;
        if (isGate && distance(other) < near) neighbours.push_back(other);
    }
    // Nearest first, as the nearest decides on the side below. Gates at equal distance keep the
    // order in which they were made.
    std::ranges::stable_sort(neighbours, {}, distance);
    for (const MinimapMark* other : neighbours) {
        // So close that the marks may overlap, the older gate is drawn above this one.
        if (distance(other) < veryNear) other->object()->toLast();
    }
    if (!neighbours.empty()) {
        const bool isBelow = neighbours[0]->alignment() & MinimapMark::Top;
        // With the nearest gate at 40, its label on top, and another at 80, this label goes to
        // Bottom and Far. With the first alone it would be Bottom without an arrow.
        mark.setAlignment((isBelow ? MinimapMark::Bottom : MinimapMark::Top) |
                          (neighbours.size() > 1 ? MinimapMark::Far : 0));
    }
    constexpr float topPart = 0.8f;
    // Near the upper edge there is no room above the mark. With an iconPivot 400 high this begins
    // above 160. It replaces the choice made for the neighbours, Far included.
    if (place.y > topPart * iconPivot->size().y / 2) mark.setAlignment(MinimapMark::Bottom);
}

void MinimapWidget::dropPoints() {
    for (Mark& mark : marks_) {
        // Before the drop, which empties the handle and with it the way to the uid. For points
        // that are not towers, erase finds nothing.
        if (mark && mark->npc) towers_.erase(mark->npc->uid());
        MinimapMarkPool::drop(mark);
    }
    marks_.clear();
    // A temporary mark was placed on this field's map too, so it goes with the points.
    MinimapMarkPool::drop(tmpMark_);
}

} // namespace game
