#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/values/RaceType.h"
#include "engine/objects/Component.h"
#include "state/TeamInfo.h"

namespace game {

class AvatarGuildSchema;
class ContentOpen;
class EventUserInfo;
class FamilyList;
class FieldData;
class FriendList;
class MonsterAbilityContext;
class ShortcutSlotDataSource_TeamInfo;
class SystemBuffStore;
class UserPurchaseInfo;
enum class EventRestrictType : int32_t;
struct ChannelStatus;
struct FandomBoxInfo;

namespace NetMsg {
class FriendInfo;
class SocialGroupInfo;
} // namespace NetMsg

// How the player sees a reward. Most come with the defaults.
struct RewardDisplay {
    bool showGetItem = true;   // equipment and materials pop up
    bool showGetPoint = true;  // experience and money run up
    bool autoFeed = false;     // equipment may become food, as the player has chosen
    bool showGetPetVeh = true; // pets and vehicles pop up
};

// The character that the player has selected, while signed in, with all that belongs to it and its account.
//
// What is static answers at any time: with null, 0, false or an empty text when there is no character.
class Session : public Component {
public:
    // --- The session ---

    // Replaces an earlier session. It stays when scenes change.
    static Session& init();
    static void release();
    static bool HasInstance() { return instance_; }
    static Session* instance() { return instance_; }

    // --- Who plays ---

    static TeamInfo* getTeamInfo() { return instance_ ? instance_->teamInfo.get() : nullptr; }
    static EventUserInfo* getUserEventInfo();
    static uint64_t teamId();
    static RaceType raceType();
    static uint64_t userNid(); // the account's number
    static std::string CurrentServerName();
    static void SetCurrentServerName(const std::string& name);

    // Whether the player may use what is for game masters and developers.
    static bool IsManager();
    static void SetManager(bool isManager) { isManager_ = isManager; } // whatever the account is
    inline static bool BlockCheat = false;                             // nobody may: stronger than SetManager

    // --- The character; none before the first is selected ---

    std::shared_ptr<TeamInfo> teamInfo; // none again after Logout
    std::shared_ptr<EventUserInfo> eventUserInfo;
    std::shared_ptr<GuildJoinStateSchema> guildJoinState; // none without a guild or an application for one
    std::shared_ptr<UserPurchaseInfo> userPurchaseInfo;
    std::shared_ptr<BlockUserInfo> blockUserInfo; // that of the character
    std::shared_ptr<NetMsg::SocialGroupInfo> socialGroup;
    std::shared_ptr<FriendList> friendList; // never none; a new one for each character
    std::shared_ptr<FamilyList> familyList; // never none, always the same
    std::shared_ptr<ChannelStatus> channel;
    std::shared_ptr<FandomBoxInfo> fandomBoxInfo;
    std::string raceTypeVarient;  // "_crusader": part of the names of pictures that differ by race
    float battleFatigueSpeed = 0; // by which the character's values change in a second
    float resrcFatigueSpeed = 0;
    uint32_t PlayTimeCheck = 0; // USec from which the time of play counts, 0 outside the world

    bool IsReady() const { return teamInfo != nullptr; }
    std::string TeamId() const; // "UN1234", as players read it
    Text teamName() const { return teamInfo ? teamInfo->Name() : Text(); }
    int32_t getHeroLevel() const { return teamInfo ? teamInfo->level() : 0; }
    uint64_t guildId() const;
    std::shared_ptr<AvatarGuildSchema> getAvatarGuild() const;
    // What the character can do by itself, outside battles. It stays so whatever he changes later.
    std::shared_ptr<MonsterAbilityContext> GetAbilityContext() const;
    // Its own quick slots.
    static std::shared_ptr<ShortcutSlotDataSource_TeamInfo> GetShortcutSlotDataSourceTeamInfo();
    // A new one for each character.
    static std::shared_ptr<SystemBuffStore> GetSystemBuffStore();
    // Whether the character may go there. It may go everywhere.
    static bool IsAvailableField(const FieldData&) { return true; }

    // --- What happens to it ---

    // The player plays this character from now on. All modules hear of it. Only the first must be there.
    void setTeamInfo(std::shared_ptr<TeamInfo> newTeamInfo, std::shared_ptr<EventUserInfo> newEventUserInfo,
                     std::shared_ptr<GuildJoinStateSchema> newGuildJoinState,
                     const List<std::shared_ptr<NetMsg::FriendInfo>>& friends,
                     std::shared_ptr<UserPurchaseInfo> newUserPurchaseInfo);
    // The player leaves the character. All modules hear of it first.
    void Logout();

    // Gives the character the reward and tells the player and whoever waits for it. Gives back the reward,
    // which may be null.
    const RewardInfo* applyReward(const RewardInfo* reward, const RewardDisplay& display = {});

    void setSocialGroup(std::shared_ptr<NetMsg::SocialGroupInfo> newSocialGroup);
    // Into the progress of the account or the character, as the event is restricted.
    void UpdateEventDataSchema(EventRestrictType restrictType,
                               const std::shared_ptr<EventDataSchema>& dataSchema);
    static void SetSelectPetId(uint64_t petId);
    static void SetSelectVehicleId(uint64_t vehicleId);
    static void OnUnEquipItem(uint64_t itemId);
    void CheckItemBroken() const; // tells the player of worn items that are
    void SetPkDeath(int32_t pkDeathCount, uint32_t pkDeathTime);

    // --- Who hears of it ---

    static Event<const RewardInfo&> onApplyReward; // when the character has it
    static Event<> onModifiedInventory;
    static void fireInventoryModified() { onModifiedInventory(); }
    static Event<> onDungeonWaitingRoomChanged;
    static void fireDungeonWaitingRoomChanged() { onDungeonWaitingRoomChanged(); }
    static Event<> pkDeathStateChanged;

    // --- The application ---

    bool KickFromServer = false; // somebody else has signed in: do not come back by yourself
    bool SwitchingApp = false;   // the player goes to the camera, the photos or a store; until he is back
    bool PausingApp = false;
    DateTimeOffset pausedTime; // the last pause that was none of those, by this device's clock

    Session();
    void onCreate() override;
    void onFrame() override;

private:
    void requestGuild();
    void openContents(const ContentOpen& contentOpen);
    void checkInventory();
    void expireTempInventory();
    void tire();
    void pauseApp();
    void resumeApp();

    std::shared_ptr<ShortcutSlotDataSource_TeamInfo> shortcutSlotSource_;
    std::shared_ptr<SystemBuffStore> systemBuffStore_;
    bool pauseUpdateTempInventory_ = false; // until the server has answered what expired

    inline static Ref<Session> instance_;
    inline static bool isManager_ = false;
};

} // namespace game
