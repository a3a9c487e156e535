#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/news/GetItemInfo.h"
#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "core/generic/Event.h"

namespace game {

class AchievementSchemaBase;
class FamilySchema;
class GuildExpDungeonSchema;
class GuildRaidSchema;
namespace NetMsg {
class FamilyMemberInfo;
}

GAME_ENUM(PushType, Guild_JoinConfirm, Guild_JoinDeny, Guild_Ban, Guild_Destroy, Guild_RaidOpen,
          Guild_RaidSuccess, Guild_RaidFail, Guild_BattleOpen, Guild_SiegeOpen, Guild_ExpDungeonOpen,
          Guild_ExpDungeonClose, Achievement_Complete = 100, Mission_Complete = 200, Mail_Receive = 300,
          Character_SkillPointAvailable = 400, Character_UnlockSkillSlot, Collection_FullImprintable = 500,
          Friend_Requested = 600, Friend_Accepted, Friend_Broken, Friend_RequestSent, Friend_Request_Refuse,
          Friend_Request_Refused, Friend_Request_Cancel, Propose_Requested = 700, Propose_Accepted,
          Propose_Refuse, Propose_RequestSent, Adopt_Spouse_Requested, Adopt_Spouse_Accepted,
          Adopt_Child_Accepted, Adopt_Child_Refuse, Adopt_Child_Request_Refuse,
          Family_MyMarriageFamily_Broken, Family_ParentFamily_Divorced, Family_ParentFamily_Expelled,
          Family_Destroy, Family_Leave, Family_Leave_Member, Item_Broken, Battle_Open = 800)

// Short notices about the character that plays. Features raise them at any time; the list keeps the last one
// of each type until the player has dealt with it.
class IngamePushManager : public ModuleBase<IngamePushManager> {
public:
    // Another character, by team id.
    struct Person {
        uint64_t id = 0;
        Text name;
    };
    // What a notice is about, if its type needs that: an achievement or daily mission with how far it is. The
    // number is the id of a guild's raid, the texts are those of fields.
    using Subject = std::variant<std::monostate, GetItemInfo, Person, std::shared_ptr<GuildRaidSchema>,
                                 std::shared_ptr<GuildExpDungeonSchema>, uint64_t, std::vector<std::string>,
                                 std::shared_ptr<AchievementSchemaBase>>;

    // What features say, also before this module is there.
    static Event<PushType, const Subject&> pushed;
    static Event<PushType, const Text& /*data, absent for any*/> removed;

    static void Push(PushType type, const Subject& about = {}) { pushed(type, about); }
    // About the one who was asked, and about the member.
    static void PushFamilyRequest(PushType type, const FamilySchema& request, const Text& teamName);
    static void PushFamilyMemberNotifyRequest(PushType type, const NetMsg::FamilyMemberInfo& info,
                                              const Text& teamName);
    static void Remove(PushType type) { removed(type, {}); }
    // Removes only what is about `data`: see PushData.
    static void RemoveByData(PushType type, const std::string& data) { removed(type, data); }

    // --- The list, which is saved for each character ---

    struct PushData {
        PushType type{};
        Text id;    // of the notice: the name of its type, or the number of an achievement
        Text subid; // of the one whom it is about
        Text data;  // that one's name, or a kind of collections or achievements
    };
    Event<const PushData&> OnPushedEvent;                              // a new one
    const std::vector<PushData>& Datas() const { return storedList_; } // the oldest first
    int32_t Count() const { return static_cast<int32_t>(storedList_.size()); }
    // About the same one. What was saved has all texts, so that the first such notice after it is news again.
    bool HasData(const PushData& data) const;
    static bool IsRemovable(const PushData& data); // else it stays until its matter is settled
    void Remove(const std::string& id);            // with its type
    void RemoveAll(bool force);                    // unless forced, only what is removable
    void DoExecute(const std::string& id);         // opens the window that it is about
    bool AddProcessedAchievement(int32_t achievementId, int32_t step); // false for one that was told already

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    void OnLogIn(TeamInfo& teamInfo) override;
    void OnLogOut() override { storedList_.clear(); }
    void onEnable() override;

private:
    static bool isNews(PushType type);
    bool describeAchievement(const AchievementSchemaBase* progress, PushData& entry);
    static std::string checkCollection(const GetItemInfo& thing);
    void doPush(PushData entry);
    void removeType(PushType type, const Text& data = {});
    void changed() const;
    const PushData* find(const std::string& id) const;

    std::vector<PushData> storedList_;
    std::map<int32_t, int32_t> achievementStepTable_; // the last step of each that was told, from 0
};

} // namespace game
