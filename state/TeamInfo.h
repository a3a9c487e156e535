#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/settings/Platform.h"
#include "core/time/DateTimeOffset.h"
#include "core/values/CashUseInfo.h"
#include "core/values/RaceType.h"
#include "data/framework/CachedData.h"
#include "records/cash/CashSchema.h"
#include "records/cash/JpTradeInfoSchema.h"
#include "records/collections/CollectionInfo.h"
#include "records/competition/ArenaTeamSchema.h"
#include "records/competition/InfTowerSchema.h"
#include "records/competition/ShowDownSingleTeamSchema.h"
#include "records/craft/CraftInfo.h"
#include "records/fieldguide/FieldGuideInfo.h"
#include "records/quests/AchievementSchema.h"
#include "records/quests/DailyMissionSchema.h"
#include "records/social/DatingSchema.h"
#include "records/team/OptionSchema.h"
#include "records/team/TeamTable.h"
#include "records/team/UserPointsSchema.h"
#include "records/team/skills/SkillInfo.h"
#include "state/achievements/AchievementInfo.h"
#include "state/bag/Inventory.h"
#include "state/bag/TempInventory.h"
#include "state/bag/WarehouseInfo.h"
#include "state/chat/ChatHistoryList.h"
#include "state/purse/CashInfo.h"
#include "state/quests/QuestTotalInfo.h"
#include "state/quests/ScrollQuestInfo.h"
#include "state/social/BlockUserInfo.h"

namespace game {

class AvatarGuildSchema;
class BrekStoneData;
class CashPurchaseInfo;
class ChrData;
class CraftData;
class CrestPrice;
class EventDataSchema;
class FieldGuideThumbnail;
class GuildJoinStateSchema;
class ItemData;
class ItemSkillBuffSchema;
class MonsterInfo;
class PetSchema;
class PointElem;
class PurchaseSchema;
class RewardInfo;
class ShortcutSchema;
class StoreData;
class TicketSchema;
class VehicleSchema;
class WorldBossPersonalSchema;
enum class ApplyRewardResult : int32_t;
enum class BuyItemResultType : int32_t;
enum class ChaoGrade : int32_t;
enum class ContentType : int32_t;
enum class RewardType : int32_t;
enum class ShortcutSlotIdx : int32_t;
enum class TutorialInfoType : int32_t;
struct TeamRows;

// The whole state of a character, which the game also calls a team. A server makes it from the rows of its
// database and sends it when the player selects the character. From then on server and client change their
// copies by the same operations. Only one thread at a time may use it.
//
// Rows are shared with whoever gave them and whoever asks for them. What finds a row gives null for none.
class TeamInfo : public ISyncObjectNullable {
public:
    template <class T>
    using Rows = std::vector<std::shared_ptr<T>>;

    // Who killed whom.
    struct PvpInfo {
        std::shared_ptr<AvatarGuildSchema> killer;
        std::shared_ptr<AvatarGuildSchema> victim;
        uint32_t time = 0; // USec
    };
    // Hears of points that were added with a check of their range, and of crystals that the character itself
    // was given: the new balance and what was added.
    using CheckValidValue = std::function<void(RewardType type, int64_t value, int64_t add)>;
    // Hear of an entry of the field guide and its counts, while it lacks something and once it is complete.
    using OnFieldGuideCompleting = std::function<void(int32_t id, FieldGuideType type, int32_t weeks,
                                                      const std::vector<int32_t>& completings)>;
    using OnFieldGuideCompleted = OnFieldGuideCompleting;

    // --- The account ---

    Platform platform = Platform::None; // on which the player is logged in
    CashSchema cash;
    Maybe<JpTradeInfoSchema> jpTradeInfo; // absent where the law sets no limit
    UserPointsSchema userPoints;
    bool isAdult = false; // the client sets it

    // --- The character ---

    TeamTable team;
    CashInfo cashInfo{team, cash};
    OptionSchema options;
    SkillInfo skillInfo;
    Rows<ShortcutSchema> shortcuts; // a row for each quick slot that is in use
    DateTimeOffset skillPresetChangeTime;
    Rows<ItemSkillBuffSchema> itemSkillBuffs;
    BlockUserInfo blockUserInfo;
    Maybe<DatingSchema> dating;

    // --- What it has ---

    Inventory inventory;
    TempInventory tempInventory;
    WarehouseInfo warehouse;
    Rows<VehicleSchema> vehicleList;
    Rows<PetSchema> petList;
    Rows<TicketSchema> tickets;     // a row for each content
    Rows<PurchaseSchema> purchases; // a row for each store entry

    // --- How far it is ---

    QuestTotalInfo quest;
    ScrollQuestInfo scrollQuest;
    AchievementInfo<AchievementSchema> achievement;
    AchievementInfo<DailyMissionSchema> dailymission;
    CollectionInfo collection;
    FieldGuideInfo fieldGuideInfo;
    CraftInfo craft;
    Rows<EventDataSchema> teamEvents; // a row for each live event
    Maybe<InfTowerSchema> infTower;   // absent until it has been there, as is the next
    Maybe<ArenaTeamSchema> arena;
    ShowDownSingleTeamSchema showDownSingle;
    Rows<WorldBossPersonalSchema> worldBoss;
    ChatHistoryList<PvpInfo> pvpInfos; // only a client keeps them

    CheckValidValue checkValidValue; // may be empty

    TeamInfo() = default;
    explicit TeamInfo(TeamRows rows);
    TeamInfo(const TeamInfo&) = delete;
    TeamInfo& operator=(const TeamInfo&) = delete;

    void sync(ISynchronizer& s) override;

    uint64_t Id() const { return team.Id; }
    const Text& Name() const { return team.teamName; }
    int32_t level() const { return team.level; }
    float expRate() const; // the part of the level that is done, from 0 to 1
    RaceType raceType() const { return RaceType(team.raceType); }
    const ChrData* chrData() const; // of the race that it had when this was first asked
    int32_t getGender() const { return team.gender; }
    uint8_t skillPresetIndex() const { return team.skillPresetNumber; }
    uint8_t fieldguideStartLevel() const { return team.fieldguideStartLevelNumber; }
    bool tutorialSceneCleared() const { return (team.tutorialState & 1) != 0; }
    bool IsTutorialPassed(TutorialInfoType tutorialInfoType) const;
    ChaoGrade getChaoGrade() const;
    bool checkContentUnlock(ContentType) const { return false; }
    std::shared_ptr<AvatarGuildSchema> getAvatar(const GuildJoinStateSchema* guildJoinState = nullptr) const;

    // A new description of the character as it fights, with the buffs of all that it has. It wears what the
    // bag's list of worn items holds, also later.
    std::shared_ptr<MonsterInfo> CreateHero(const GuildJoinStateSchema* guildJoinState = nullptr) const;
    int32_t getBattlePower() const;

    // --- Points. Kinds without a balance, such as Exp, read as 0, take nothing and log an error. ---

    int64_t getPoint(RewardType type) const;
    void setPoint(RewardType type, int64_t val); // not of crystals
    // Adds the change to the list, which may be null. Crystals are given by addCrystal only.
    void addPoint(const PointElem& pointElem, std::vector<PointElem>* list = nullptr,
                  bool checkPointRange = false);
    // Throws when there are fewer, and changes nothing. Whoever takes the amount from a request makes sure
    // that it is not below 0, which would raise the balance.
    void reducePoint(RewardType type, int64_t point);
    // The same, adding the change to the list. Tells how crystals were spent, absent for other kinds.
    Maybe<CashUseInfo> reducePoint(RewardType type, int64_t point, std::vector<PointElem>& list);
    bool hasPoint(const PointElem& elem) const;
    bool hasPoint(RewardType type, int64_t point) const; // true for 0, false below
    // Also false for 0. Says what is lacking.
    bool hasPoint(RewardType type, int64_t point, BuyItemResultType& err) const;

    void addCrystal(const CashPurchaseInfo& purchased);
    void reduceCrystal(int64_t crystal, CashUseInfo* result = nullptr); // throws like reducePoint
    CashUseInfo reduceCrystal(int64_t crystal, std::vector<PointElem>& list);
    int64_t GetTotalCrystal() const { return cashInfo.GetTotalCash(platform); } // that it can spend
    int64_t GetUnifiedTotalCrystal() const { return cashInfo.GetUnifiedTotalCash(); }
    int64_t GetCrystalOfPlatform(Platform cashPlatform) const { return cashInfo.Get(cashPlatform); }

    // --- Rewards ---

    // Whether the reward, null for none, fits. What the bag has no room for may go to the temporary one with
    // useTempInven: one free place there is enough for all.
    ApplyRewardResult checkApplyReward(const RewardInfo* reward, bool useTempInven) const;
    // What a server does with a reward before it sends it: things that find no room in the bag wait in the
    // temporary one, and are gone when that is full, too. False when there is room for all.
    bool makeWait(RewardInfo& reward) const;
    // Gives the character everything but opened contents, recipes and system supports, and gives back the
    // reward. Whoever calls has checked the room. The points go to the list, which may be null. What would
    // wait in the temporary bag goes to the bag at once with ignoreTempInven.
    const RewardInfo* applyReward(const RewardInfo* reward, std::vector<PointElem>* listForLog = nullptr,
                                  bool ignoreTempInven = false, bool checkPointRange = true);
    void applyItemRewards(const List<std::shared_ptr<ItemSchema>>& addedItems,
                          const List<std::shared_ptr<MaterialSchema>>& addedMaterials, bool ignoreTempInven);
    static bool shouldBeAddedToTemp(const IBelongItem& belong);

    // --- The bags and the storage ---

    // From the temporary bag, all that has these ids.
    void moveItems(const std::vector<uint64_t>& items);
    void moveItemToStorage(uint64_t item); // takes it off if it is worn
    void moveItemToInventory(uint64_t item);
    void expiredTempInventory(const std::vector<uint64_t>& expired);

    // Worn items and costumes take no place in the bag, craft materials have places of their own.
    int32_t getTotalInventoryCount() const;
    int32_t getTotalCraftInventoryCount() const;
    int32_t getTotalWarehouseCount() const { return warehouse.GetCountAll(); }
    int32_t getEmptyInventoryCount() const;
    bool hasEmptyInventory(int32_t cnt) const;
    bool hasEmptyCraftInventory(int32_t cnt) const;
    bool hasEmptyWarehouse(int32_t cnt) const;
    // For so many of an item. What stacks needs no place when there is a stack.
    bool hasEmptyInventory(const ItemData& item, int32_t cnt) const;
    bool hasEmptyWarehouse(const ItemData& item, int32_t cnt) const;

    std::shared_ptr<ItemSchema> findItem(uint64_t itemId, bool includeTempInven = false) const;
    std::shared_ptr<ItemSchema> findWarehouseItem(uint64_t itemId) const {
        return warehouse.findItem(itemId);
    }
    bool setItem(const ItemSchema& item) { return inventory.setItem(item); }
    bool removeItemInTemp(uint64_t itemId) { return tempInventory.removeItem(itemId); }
    // Whether the bag has the item, or one of the type of a stack.
    bool hasBelong(const IBelongItem& belong) const;
    int32_t getWrappingPaperPoint() const; // how many wrapping papers the bag has

    // --- Pets and vehicles ---

    void addVehicle(const std::shared_ptr<VehicleSchema>& info);
    void addPet(const std::shared_ptr<PetSchema>& pet);
    bool hasVehicle() const { return !vehicleList.empty(); }
    bool hasPet() const { return !petList.empty(); }
    std::shared_ptr<VehicleSchema> findVehicle(uint64_t id) const;
    std::shared_ptr<PetSchema> findPet(uint64_t id) const;
    std::shared_ptr<VehicleSchema> getSelectedVehicle() const { return findVehicle(team.selectedVehicleId); }
    std::shared_ptr<PetSchema> getSelectedPet() const { return findPet(team.selectedPetId); }
    std::shared_ptr<VehicleSchema> getFirstVehicle() const;
    std::shared_ptr<PetSchema> getFirstPet() const;
    std::shared_ptr<VehicleSchema> getSelectedVehicleOrDefault() const; // the first one when none is selected
    std::shared_ptr<PetSchema> getSelectedPetOrDefault() const;
    // Updates the one with that id.
    void setVehicle(const VehicleSchema& vehicle);
    void setPet(const PetSchema& pet);
    static void lockVehicle(VehicleSchema& vehicle, bool isLocked);
    static void lockPet(PetSchema& pet, bool isLocked);
    // Gives what it removed. A removed pet is no longer selected; a vehicle still is.
    std::shared_ptr<VehicleSchema> removeVehicle(uint64_t id);
    std::shared_ptr<PetSchema> removePet(uint64_t id);
    // By what they sell for.
    bool isBetterThanCurVehicle(const VehicleSchema& srcVehicle) const;
    bool isBetterThanCurPet(const PetSchema& srcPet) const;

    // --- Tickets. What uses or adds some makes the row, if need be, and gives it. ---

    std::shared_ptr<TicketSchema> FindTicket(ContentType contentType) const;
    std::shared_ptr<TicketSchema> AddTicket(ContentType contentType, int32_t currentDay);
    void SetTicket(const std::shared_ptr<TicketSchema>& ticket);
    int32_t GetTicketRemain(ContentType contentType, int32_t currentDay) const;
    int32_t GetTicketRechargedCount(ContentType contentType, int32_t currentDay) const;
    std::shared_ptr<TicketSchema> AddTicketPaid(ContentType contentType, int32_t currentDay, int32_t val);
    std::shared_ptr<TicketSchema> UseSimpleTicket(ContentType contentType, int32_t currentDay, int32_t val);
    // For a stay between these times, in USec. Also gives the seconds that it cost.
    std::pair<std::shared_ptr<TicketSchema>, int32_t> UseTimedTicket(ContentType contentType,
                                                                     uint32_t startUsec, uint32_t endUsec);
    bool IsOutOfTimedTicket(ContentType contentType, uint32_t startUsec, uint32_t endUsec);

    // --- Purchases ---

    std::shared_ptr<PurchaseSchema> findPurchase(std::string_view storeId) const;
    std::shared_ptr<PurchaseSchema> AddPurchase(const StoreData& data, int32_t count, uint32_t curTime);
    int32_t GetPurchaseCount(uint32_t curTime, const StoreData& storeData) const;

    // --- Collections, stones and crests. End times are in USec, 0 for none. ---

    bool isCollectionCompleted(int32_t collectionId) const { return collection.IsCollected(collectionId); }
    void addCollectionsCompleted(int32_t collectionId, uint32_t endTime);
    uint32_t getCollectionEndTime(int32_t collectionId) const;
    // How many of each material were imprinted, or null.
    const std::vector<int32_t>* getCollectionImprinteds(int32_t collectionId) const;
    void setCollectionImprinteds(int32_t collectionId, std::vector<int32_t> counts);
    // Of one material, given by its place or itself. All that it takes when the collection is complete.
    int32_t getCollectionImprinted(const CollectionData& collectionData, int32_t matIdx) const;
    int32_t getCollectionImprinted(const CollectionData& collectionData,
                                   const CollectionMaterial& material) const;
    std::vector<int32_t> addCollectionImprint(int32_t collectionId, int32_t matIdx, int32_t count);

    bool isBrekStoneCompleted(int32_t brekStoneId) const { return collection.IsCollected(brekStoneId); }
    uint32_t getBrekStoneEndTime(int32_t brekStoneId) const;
    bool getBrekStoneValue(int32_t brekStoneId, int32_t& abilityIdx) const; // its level
    // Whether it has its last level. A stone that is not complete has the first.
    bool isBrekStonePerfect(const BrekStoneData& data) const;
    bool isBrekStonePerfect(int32_t brekStoneId) const;
    int32_t getPerfectBrekStoneCount() const;

    bool GetCrestValue(int32_t slotIdx, int32_t& crestId) const;
    bool AllCrestSlotFilled() const;
    bool GetCrestAllBingo() const; // whether all slots have the same colour
    // Of new crests in all slots but so many locked ones; null when there is no price.
    const CrestPrice* GetCrestPrice(int32_t lockedCount) const;
    const CrestPrice* GetCrestPriceAllChange(int32_t lockedCount) const { return GetCrestPrice(lockedCount); }

    // --- The field guide ---

    // The entries that the special reward of a week takes, 0 without one, and those that are complete.
    // Whether it can be taken.
    bool tryGetFieldGuideCompletedCount(FieldGuideType type, int32_t week, int32_t& total,
                                        int32_t& completed) const;
    bool isFieldGuideCompleted(int32_t week, FieldGuideType type) const;
    bool isFieldGuideCompleted(int32_t id) const { return fieldGuideInfo.IsCompleted(id); }
    bool isFieldGuideCompleted(int32_t id, int32_t index, const FieldGuideThumbnail& thumb,
                               int32_t& completing) const;
    int32_t getFieldGuideCompletingCount(int32_t id, int32_t index) const;
    int32_t getFieldGuideCompletedCount(FieldGuideType type) const;
    int32_t getFieldGuideCompletedCount(int32_t id, const std::vector<FieldGuideThumbnail>& thumbs) const;
    // Counts a target, a race or item type by name, in all entries that ask for it. An addition that goes
    // beyond what an entry asks for is left out there. False when none asks for it. Both may be empty.
    bool applyFieldGuideCompletingCount(FieldGuideType type, std::string_view tid, int32_t addCount,
                                        const OnFieldGuideCompleting& onCompleting,
                                        const OnFieldGuideCompleted& onCompleted);
    bool applyFieldGuideElementRewarded(int32_t id) { return fieldGuideInfo.AddElementRewarded(id); }
    void addFieldGuideCompleted(FieldGuideType, int32_t id) { applyFieldGuideElementRewarded(id); }
    bool applyFieldGuideSpecialRewarded(int32_t id) { return fieldGuideInfo.AddSpecialRewarded(id); }
    bool isFieldGuideElementRewarded(int32_t id) const { return fieldGuideInfo.IsElementRewarded(id); }
    bool isFieldGuideSpecialRewarded(int32_t id) const { return fieldGuideInfo.IsSpecialRewarded(id); }
    int32_t getFieldGuideElementRewardedCount(FieldGuideType type) const;
    bool checkFieldGuideWeeks() const { return fieldGuideInfo.CheckWeeks(); }
    int32_t getFieldGuideWeeks() const { return fieldGuideInfo.GetWeeks(); }

    // --- Skills, crafts and quick slots ---

    uint8_t getSkillLevel(int32_t skillType) const { return skillInfo.GetSkillLevel(skillType); } // or 0
    uint8_t getSkillInfo(int32_t skillType) const { return skillInfo.GetSkillLevel(skillType); }
    void setSkillLevel(int32_t skillType, uint8_t level) { skillInfo.SetSkillLevel(skillType, level); }
    int32_t getSkillPoint() const; // free ones
    int32_t getMasteryPoint() const;
    void resetSkillPoints() { skillInfo.ResetSkillPoints(); }
    void resetMastery() { skillInfo.ResetMastery(); }

    bool IsCraftAvailable(ItemType craftId) const { return craft.IsAvailable(craftId); }
    void AddCraftAvailable(ItemType craftId) { craft.AddAvailable(craftId); }
    int32_t calcGainJobExp(const CraftData& craftData, int32_t count) const;

    std::shared_ptr<ShortcutSchema> addShortcutSlot(ShortcutSlotIdx slotIdx, int32_t value, bool autouse);
    void removeShortcutSlot(ShortcutSlotIdx slotIdx);
    // Gives the slots that it removed.
    std::vector<ShortcutSlotIdx> removeShortcutSlotsBySkill(int32_t presetnum, int32_t skillId);

    // --- Events and battles ---

    std::shared_ptr<EventDataSchema> findEventDataSchema(uint64_t eventId) const;
    // Takes over the progress, and gives the row that the character has.
    std::shared_ptr<EventDataSchema> updateEventDataSchema(
        const std::shared_ptr<EventDataSchema>& eventSchema);
    void setInfTowerScore(int32_t highScore);

    // Who killed whom, counted from the oldest kill that is still known.
    void addPvpInfo(std::shared_ptr<PvpInfo> pvpInfo) { pvpInfos.Add(std::move(pvpInfo)); }
    std::shared_ptr<PvpInfo> getPvpInfo(int32_t idx) const { return pvpInfos.GetAt02(idx); }
    int32_t getPvpInfoCount() const { return pvpInfos.Count(); }
    void restPvpInfo() { pvpInfos.Clear(); } // forgets them

private:
    void setOwner(); // of all that makes rows
    std::shared_ptr<TicketSchema> findOrAddTicket(ContentType contentType, int32_t currentDay);

    CachedData<RaceType, ChrData> chrData_;
};

} // namespace game
