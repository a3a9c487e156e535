#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"
#include "core/math/Vector3.h"
#include "core/values/RaceType.h"
#include "core/values/Vec3.h"
#include "data/field/BattleType.h"
#include "data/field/Relation.h"
#include "data/field/points/AreaData.h"
#include "data/field/points/NpcPointData.h"
#include "data/field/points/PosRot.h"
#include "data/field/points/SpawnPointData.h"
#include "data/framework/CachedData.h"
#include "data/framework/IData.h"

namespace game {

class CollisionData;
class FieldInfoData;
class Monster;
enum class ContentLockType : int32_t;
enum class ContentType : int32_t;

namespace JPSPlus {
class PathFinder;
class PrecomputeMap;
} // namespace JPSPlus

// Knows which guilds are allies.
class IUnionChecker {
public:
    virtual ~IUnionChecker() = default;
    virtual bool IsUnion(const Monster& m1, const Monster& m2) const = 0;
};

// An open field, a dungeon, an arena or any other battle ground. Its class tells its kind: see kinds/. A
// field is filled by one thread and then read by all battles that take place on it.
class FieldData : public IData<std::string> {
public:
    template <class Point>
    using Points = List<std::shared_ptr<Point>>;

    Text id;
    Text map;                           // the scene that shows it
    Maybe<Vec3> centerPos = Vec3::zero; // of its grid
    float rot = 0;                      // yaw of the grid in degrees
    int32_t sizex = 12;                 // of the grid, in cells of one metre
    int32_t sizez = 20;
    int32_t maxUser = 0; // see maxUserPerInstance
    TexturePath minimap;
    float minimapX = 0; // the world's x and z at the origin of the minimap
    float minimapY = 0;
    float minimapRot = 0;   // in degrees
    float minimapScale = 0; // its units in a metre
    Text bgmid;             // music
    bool bgmLoop = false;
    List<std::string> ambients;
    float ambientInterval = 0; // seconds
    BattleType type = BattleType::None;
    Points<SpawnPointData> spawns = std::vector<std::shared_ptr<SpawnPointData>>();
    Points<NpcPointData> npcs = std::vector<std::shared_ptr<NpcPointData>>();
    Points<AreaData> areas = std::vector<std::shared_ptr<AreaData>>();
    Points<FieldBossPointData> fieldBosses = std::vector<std::shared_ptr<FieldBossPointData>>();
    bool pkMode = false; // players fight each other

    std::string GetId() const override { return id; }
    void SetId(std::string newId) override { id = std::move(newId); }
    void sync(ISynchronizer& s) override;

    void SetMaxUser(int32_t count) { maxUser = count; }
    void SetPkMode(bool on) { pkMode = on; }
    void setSpawns(Points<SpawnPointData> points) { spawns = std::move(points); }
    void setNpcs(Points<NpcPointData> points) { npcs = std::move(points); }
    void setAreas(Points<AreaData> list) { areas = std::move(list); }
    void setFieldBosses(Points<FieldBossPointData> points) { fieldBosses = std::move(points); }

    // --- What its kind allows ---

    virtual bool isVip(uint64_t /*entityId*/) const { return false; } // must be protected
    virtual bool isVehicleRidable() const { return true; }
    virtual int32_t maxUserPerInstance() const { return maxUser > 0 ? maxUser : 60; }
    virtual bool defaultMinimapEnabled() const { return true; }
    virtual bool shouldShowAutoBattleWindow() const { return isField(); }
    virtual bool canExit() const { return true; }
    virtual bool canOpenWorldMap() const { return true; }
    virtual bool petAvailable() const { return true; }
    virtual bool IsGlobal() const { return false; } // shared by several game servers
    virtual bool isMonsterHealEnabled() const { return false; }
    // What unlocks it. An open field belongs to the first chapter.
    virtual ContentType GetContentType() const;
    // Whether the content is closed to those who are here.
    virtual bool CheckContentLock(ContentLockType /*type*/) const { return false; }

    bool disabled() const { return map.empty(); }
    const FieldInfoData* fieldInfoData() const; // its row of FieldInfoTable, or null
    bool isField() const { return type == BattleType::Field || type == BattleType::Test; }
    bool isPvP() const { return type == BattleType::Arena || type == BattleType::GuildPvP; }
    bool isDungeon() const;
    bool isQuestDungeon() const { return BattleTypeHelper::isQuestDungeon(type); }
    bool multiplayable() const;
    bool isKillRewardAvailable() const;
    bool refreshHeroInfoAbleField() const;
    bool shouldShowEnterField() const;
    // Units see what happens in their own section and in those around it. In metres.
    float sectionSize() const;
    bool isSectionUpdateInNoClient() const { return type == BattleType::GlobalMoba; } // even unwatched ones
    bool CanUsePotion() const { return type != BattleType::Arena; }
    bool IsAutoAttackEnabled() const { return true; }
    bool IsAutoCounterAttackEnabled() const { return true; }
    bool isPKArea() const;
    bool isPKDeathPenaltyArea() const { return isPKArea() && type == BattleType::Field; }

    // --- Friends and enemies ---

    virtual Relation getRelation(const Monster& m1, const Monster& m2) const;
    // Where players may fight each other, and elsewhere.
    Relation getRelationByPkMode(const Monster& m1, const Monster& m2) const;
    Relation getRelationByNormal(const Monster& m1, const Monster& m2) const;
    // Of one team, where players may fight each other.
    static Relation getRelationInTeam(const Monster& m1, const Monster& m2);
    static Relation getRelationByTeam(const Monster& m1, const Monster& m2); // friends are of one team
    // For battles between guilds. A pet counts as its owner.
    static Relation getRelationByGuild(const Monster& m1, const Monster& m2);

    // The program sets it once at its start. Without one no guilds are allies.
    static std::unique_ptr<IUnionChecker> unionChecker;

    // --- Points: null for none ---

    PosRot getCenterPos() const;
    const AreaData* getAreaData(int32_t area) const;
    int32_t areaNum() const; // how many areas there are, at least 1
    bool isLastArea(int32_t area) const;
    int32_t getNextArea(int32_t curArea) const; // INT32_MAX behind the last one
    const SpawnPointData* getBoss() const;
    std::vector<const SpawnPointData*> GetBossSpawnPointDataList() const;

    const NpcPointData* findNpc(std::string_view npcId) const;
    const NpcPointData* findNpc(NpcType npcType) const; // the first of the type
    std::vector<const NpcPointData*> findNpcs(NpcType npcType) const;
    bool hasWarpPointOut() const { return findNpc(NpcType::WarpPointOut) != nullptr; }
    // Where those arrive who come from that field.
    const NpcPointData* findWarpPointIn(std::string_view fieldId) const;
    // The prefix and the first number that is free: "wolf03".
    std::string createNewNpcId(std::string_view prefix) const;

    // The nearest on the ground, the first of equals. Without a resource or races every point counts.
    const NpcPointData* getNearestResource(const Vector3& pos, std::string_view resourceId) const;
    // One that serves the quest, or else any of the type.
    const NpcPointData* getNearestQuest(const Vector3& pos, NpcType npcType, int32_t questId,
                                        int32_t taskIdx) const;
    const SpawnPointData* getNearestMonster(const Vector3& pos, const RaceType& raceType) const;
    const SpawnPointData* getNearestMonster(const Vector3& pos, std::span<const RaceType> raceTypes) const;

    // --- The minimap ---

    // In units of the image when it is shown at that scale; z is 0.
    Vector3 calcMinimapPosition(const Vector3& pos, float mapScale) const;
    // Back again, at height 0.
    Vector3 calcWorldPosition(const Vector2& rpos, float mapScale) const;

    // --- Where one can walk ---

    // New ones from the field's files, for a battle that changes its ground. No grid when the file is missing
    // or unreadable; a map without its file finds no paths.
    static std::shared_ptr<CollisionData> loadCollisionData(std::string_view fieldId);
    static std::shared_ptr<const JPSPlus::PrecomputeMap> loadPrecomputeMap(
        std::string_view fieldId, std::shared_ptr<const CollisionData> colData);
    static std::shared_ptr<const JPSPlus::PathFinder> loadPathFinder(
        std::string_view fieldId, std::shared_ptr<const JPSPlus::PrecomputeMap> map);

    // Those that all battles on the field share, loaded on first use. Null for a field without a grid.
    std::shared_ptr<const CollisionData> GetSharedCollisionData() const;
    std::shared_ptr<const JPSPlus::PrecomputeMap> GetSharedPrecomputeMap() const;
    std::shared_ptr<const JPSPlus::PathFinder> GetSharedPathFinder() const;
    // Forgets them: the next battle loads them again.
    void ClearSharedDatas() const;

private:
    CachedData<std::string, FieldInfoData> fieldInfoData_;
    mutable std::mutex groundLock_; // for what follows
    mutable std::shared_ptr<const CollisionData> collision_;
    mutable std::shared_ptr<const JPSPlus::PrecomputeMap> precomputeMap_;
    mutable std::shared_ptr<const JPSPlus::PathFinder> pathFinder_;
};

} // namespace game
