/*
 * Answers what the kind of a battle ground allows, finds points on it and converts between world
 * and minimap. The searches share three helpers that take a check: the first match, all matches
 * and the nearest one. They use each point without a test for null, so sync removes null points
 * after reading, and lists given to the setters must hold none either. The pointers that they
 * return still belong to the field and last no longer than its points.
 */
#include "data/field/FieldData.h"

#include <algorithm>
#include <limits>

#include "core/math/PlaneGeometry.h"
#include "core/text/Format.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "data/framework/Data.h"
#include "data/quests/ContentType.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

template <class... Types>
bool isOneOf(BattleType type, Types... types) {
    return ((type == types) || ...);
}

// Chosen at compile time: an NPC point has its place as a Vector3 already, the other kinds have to
// convert theirs.
template <class Point>
Vector3 placeOf(const Point& point) {
    if constexpr (std::same_as<Point, NpcPointData>) {
        return point.pos;
    } else {
        return point.pos->ToVector3();
    }
}

// The first point that passes, or null.
template <class Point, class Check>
const Point* findPoint(const FieldData::Points<Point>& points, Check check) {
    for (const auto& point : points) {
        if (check(*point)) return point.get();
    }
    return nullptr;
}

// Keeps the order of the list; empty when nothing passes.
template <class Point, class Check>
std::vector<const Point*> findPoints(const FieldData::Points<Point>& points, Check check) {
    std::vector<const Point*> found;
    for (const auto& point : points) {
        if (check(*point)) found.push_back(point.get());
    }
    return found;
}

// The nearest one that passes, the first of equals, or null.
template <class Point, class Check>
const Point* nearest(const FieldData::Points<Point>& points, const Vector3& pos, Check check) {
    const Point* best = nullptr;
    float bestDistance = std::numeric_limits<float>::infinity();
    for (const auto& point : points) {
        const float distance = MathHelper::CalcDist2DSq(placeOf(*point), pos);
        // The strict comparison lets the first of equals win. It comes before the check, so that a
        // check which looks up a table row runs only for points that could still win.
        if (!(distance < bestDistance) || !check(*point)) continue;
        best = point.get();
        bestDistance = distance;
    }
    return best;
}

// Starts at 0, so a field without spawns has area 0 as its last.
int32_t lastArea(const FieldData& field) {
    int32_t last = 0;
    for (const auto& spawn : field.spawns) last = std::max(last, spawn->area);
    return last;
}

// A file may hold points that are none.
template <class Point>
void syncPoints(ISynchronizer& s, const char* key, FieldData::Points<Point>& points) {
    s.sync(key, points);
    // Only reading can bring in nulls here, and a list that is absent is left alone, as there is
    // nothing to erase.
    if (s.reading() && points.present()) std::erase(points.edit(), nullptr);
}

} // namespace

void FieldData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.sync("map", map);
    s.sync("centerPos", centerPos);
    s.sync("rot", rot);
    s.sync("sizex", sizex);
    s.sync("sizez", sizez);
    s.sync("maxUser", maxUser);
    s.sync("minimap", minimap);
    s.sync("minimapX", minimapX);
    s.sync("minimapY", minimapY);
    s.sync("minimapRot", minimapRot);
    s.sync("minimapScale", minimapScale);
    s.sync("bgmid", bgmid);
    s.sync("bgmLoop", bgmLoop);
    s.sync("ambients", ambients);
    s.sync("ambientInterval", ambientInterval);
    s.syncenum("type", type);
    syncPoints(s, "spawns", spawns);
    syncPoints(s, "npcs", npcs);
    syncPoints(s, "areas", areas);
    syncPoints(s, "fieldBosses", fieldBosses);
    s.sync("pkMode", pkMode);
    // The id may have changed with the reading, so the row cached for the old one must go.
    if (s.reading()) fieldInfoData_ = {};
}

ContentType FieldData::GetContentType() const {
    return ContentType::QuestChapter01;
}

const FieldInfoData* FieldData::fieldInfoData() const {
    return fieldInfoData_.Get(id, Data::GetTable<FieldInfoTable>());
}

// The quest dungeons are a range of values, the others are listed one by one. A new BattleType is
// no dungeon until it is added here; the lists in the methods below need the same care.
bool FieldData::isDungeon() const {
    using enum BattleType;
    return isQuestDungeon() ||
           isOneOf(type, NormalDungeon, BossDungeon, ExpDungeon, InfTowerDungeon, DailyDungeon,
                   ResourceDungeon, WorldBoss, ChaosDungeon, TutorialDungeon, DatingDungeon);
}

bool FieldData::multiplayable() const {
    using enum BattleType;
    return isOneOf(type, Field, NormalDungeon, ResourceDungeon);
}

bool FieldData::isKillRewardAvailable() const {
    using enum BattleType;
    return isQuestDungeon() || isOneOf(type, Field, NormalDungeon, InfTowerDungeon, ResourceDungeon,
                                       WorldBoss, ChaosDungeon, GuildExpDungeon);
}

// QuestDungeon stands for that single kind here, not for the whole range that isQuestDungeon()
// accepts.
bool FieldData::refreshHeroInfoAbleField() const {
    using enum BattleType;
    return isOneOf(type, Field, NormalDungeon, ResourceDungeon, ShowDown_Single, GlobalField, QuestDungeon);
}

bool FieldData::shouldShowEnterField() const {
    using enum BattleType;
    return isOneOf(type, Field, GlobalField, QuestDungeon);
}

// The size sets how far units see, as the sections around their own count too: with 15 a unit sees
// at least 15 metres to each side and less than 30. Kinds that are not named get 1000, which puts
// a small ground into very few sections.
float FieldData::sectionSize() const {
    using enum BattleType;
    if (isOneOf(type, Field, NormalDungeon, ResourceDungeon, CastleBattle, GuildExpDungeon, GlobalField))
        return 15;
    return type == GlobalMoba ? 30 : 1000;
}

// Either the field's own switch or its table row is enough; a field without a row depends on the
// switch alone.
bool FieldData::isPKArea() const {
    const FieldInfoData* const info = fieldInfoData();
    return pkMode || (info && info->pkField);
}

PosRot FieldData::getCenterPos() const {
    return {centerPos->ToVector3(), rot};
}

const AreaData* FieldData::getAreaData(int32_t area) const {
    return findPoint(areas, [&](const AreaData& data) { return data.area == area; });
}

// Counts from area 0 up to the highest number in use, gaps included: spawns in areas 0 and 3 make
// 4 areas.
int32_t FieldData::areaNum() const {
    return lastArea(*this) + 1;
}

// True when no spawn lies in a higher area, so with spawns in 0 and 2 it is false for 1 but true
// for 2 and 3. The value -1 is let through and passes if there are no spawns at all; anything
// lower fails.
bool FieldData::isLastArea(int32_t area) const {
    return area >= -1 && std::ranges::all_of(spawns, [&](const auto& spawn) { return spawn->area <= area; });
}

// Takes the smallest number above curArea, since spawns need not be sorted and numbers may be
// skipped: with areas 5, 0 and 2, area 0 leads to 2 and 2 leads to 5.
int32_t FieldData::getNextArea(int32_t curArea) const {
    int32_t next = std::numeric_limits<int32_t>::max();
    for (const auto& spawn : spawns) {
        if (spawn->area > curArea) next = std::min(next, spawn->area);
    }
    return next;
}

const SpawnPointData* FieldData::getBoss() const {
    return findPoint(spawns, [](const SpawnPointData& spawn) { return spawn.boss; });
}

std::vector<const SpawnPointData*> FieldData::GetBossSpawnPointDataList() const {
    return findPoints(spawns, [](const SpawnPointData& spawn) { return spawn.boss; });
}

const NpcPointData* FieldData::findNpc(std::string_view npcId) const {
    // Without this an empty id would match the first point that has no id.
    if (npcId.empty()) return nullptr;
    return findPoint(npcs, [&](const NpcPointData& npc) { return npc.id == npcId; });
}

const NpcPointData* FieldData::findNpc(NpcType npcType) const {
    return findPoint(npcs, [&](const NpcPointData& npc) { return npc.npcType == npcType; });
}

std::vector<const NpcPointData*> FieldData::findNpcs(NpcType npcType) const {
    return findPoints(npcs, [&](const NpcPointData& npc) { return npc.npcType == npcType; });
}

const NpcPointData* FieldData::findWarpPointIn(std::string_view fieldId) const {
    return findPoint(npcs, [&](const NpcPointData& npc) {
        return npc.npcType == NpcType::WarpPointIn && npc.arg == fieldId;
    });
}

// Fills gaps first: when wolf01 and wolf03 are taken, the answer is wolf02. The id is not
// reserved, so a second call gives the same one until a point with it is added to npcs.
std::string FieldData::createNewNpcId(std::string_view prefix) const {
    for (int32_t number = 1;; ++number) {
        const std::string npcId = format("{0}{1:00}", prefix, number);
        if (!findNpc(npcId)) return npcId;
    }
}

const NpcPointData* FieldData::getNearestResource(const Vector3& pos, std::string_view resourceId) const {
    return nearest(npcs, pos, [&](const NpcPointData& npc) {
        return resourceId.empty() || npc.resourceId == resourceId;
    });
}

// Searches twice, so a point that serves the quest wins over a nearer one that only has the type.
// The result is null only if no point has the type.
const NpcPointData* FieldData::getNearestQuest(const Vector3& pos, NpcType npcType, int32_t questId,
                                               int32_t taskIdx) const {
    const auto isOfType = [&](const NpcPointData& npc) { return npc.npcType == npcType; };
    const NpcPointData* const forQuest = nearest(npcs, pos, [&](const NpcPointData& npc) {
        return isOfType(npc) && npc.isForQuest() && npc.checkForQuest(questId, taskIdx);
    });
    return forQuest ? forQuest : nearest(npcs, pos, isOfType);
}

// RaceType::None turns into an empty list, which means every race. Otherwise the span views the
// caller's own value, which outlives the call.
const SpawnPointData* FieldData::getNearestMonster(const Vector3& pos, const RaceType& raceType) const {
    if (raceType == RaceType::None) return getNearestMonster(pos, std::span<const RaceType>());
    return getNearestMonster(pos, std::span(&raceType, 1));
}

const SpawnPointData* FieldData::getNearestMonster(const Vector3& pos,
                                                   std::span<const RaceType> raceTypes) const {
    return nearest(spawns, pos, [&](const SpawnPointData& spawn) {
        if (raceTypes.empty()) return true;
        const SpawnInfoData* const row = spawn.spawnInfoData();
        // A spawn without a table row has no known race, so it matches only when no races are
        // asked for.
        return row && std::ranges::find(raceTypes, row->race) != raceTypes.end();
    });
}

// Moves to the origin of the minimap, scales, then rotates; the world's z becomes the y of the
// image. With the origin at (100, 50), scale 2, mapScale 1 and no rotation, the place x 110, z 55
// lands on (20, 10).
Vector3 FieldData::calcMinimapPosition(const Vector3& pos, float mapScale) const {
    const Vector3 fromOrigin = pos - Vector3{minimapX, 0, minimapY};
    const Vector3 onMap = MathHelper::RotateVector(fromOrigin * (minimapScale * mapScale), minimapRot);
    return {onMap.x, onMap.z, 0};
}

// Undoes the steps of calcMinimapPosition in reverse order: rotates back, divides by the scale,
// then adds the origin. In the same example (20, 10) leads back to x 110, z 55. Neither scale may
// be 0, and minimapScale is 0 until the field sets it.
Vector3 FieldData::calcWorldPosition(const Vector2& rpos, float mapScale) const {
    const Vector3 fromOrigin = MathHelper::RotateVector(Vector3{rpos.x, 0, rpos.y}, -minimapRot);
    return fromOrigin / (minimapScale * mapScale) + Vector3{minimapX, 0, minimapY};
}

} // namespace game
