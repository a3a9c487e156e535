#include "client/news/IngamePushManager.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/net/session/Session.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/news/NotifierManager.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/Ways.h"
#include "client/widgets/texts/FieldDescTool.h"
#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"
#include "data/collections/CollectionTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/family/FamilyMemberInfo.h"
#include "records/guild/GuildExpDungeonSchema.h"
#include "records/guild/GuildRaidSchema.h"
#include "records/social/FamilySchema.h"
#include "state/collections/CollectionStock.h"

namespace game {

constinit Event<PushType, const IngamePushManager::Subject&> IngamePushManager::pushed;
constinit Event<PushType, const std::string&> IngamePushManager::removed;

void IngamePushManager::PushFamilyRequest(PushType type, const FamilySchema& request, const Text& teamName) {
    Push(type, Person{request.family_nid, teamName});
}

void IngamePushManager::PushFamilyMemberNotifyRequest(PushType type, const NetMsg::FamilyMemberInfo& info,
                                                      const Text& teamName) {
    Push(type, Person{info.memberId, teamName});
}

// --- What comes into the list ---

namespace {

using PushData = IngamePushManager::PushData;

struct Describe {
    PushData& entry;

    void operator()(const IngamePushManager::Person& person) const {
        entry.subid = toText(person.id);
        entry.data = person.name.get();
    }
    template <std::derived_from<GuildContentSchema> Content>
    void operator()(const std::shared_ptr<Content>& content) const {
        if (content) entry.data = FieldDescTool::buildFieldName(content->fieldId.get());
    }
    // Of several fields none is the one to which it leads.
    void operator()(const std::vector<std::string>& fields) const {
        for (const std::string& each : fields)
            entry.data += (entry.data.empty() ? "" : ", ") + FieldDescTool::buildFieldName(each);
        if (fields.size() == 1) entry.subid = fields.front();
    }
    void operator()(const auto&) const {}
};

// Into the battle that is held there, or to where the field lies. Of several, players choose.
void leadToBattle(const std::string& fieldId) {
    const FieldData* const field = Data::FieldTable()->Get(fieldId);
    if (!field) {
        leadTo({"BattleStatusTimeWindow", ContentLockType::BattleStatusTime});
    } else if (field->isField()) {
        leadTo({"WorldMapWindow"}, fieldId, fieldId);
    } else if (IMainUI::instance) {
        IMainUI::instance->openBattle(field->type, fieldId);
    }
}

// Where the notices from one type to another lead.
struct Goal {
    PushType first, last;
    Way way;
    const char* page = nullptr;
};
constexpr Way guild{"GuildWindow", ContentLockType::Guild};
constexpr Way people{"ChatWindow", ContentLockType::Chat};
constexpr Goal goals[] = {
    {PushType::Guild_JoinConfirm, PushType::Guild_JoinConfirm, guild},
    {PushType::Guild_RaidOpen, PushType::Guild_RaidFail, guild, "raid"},
    {PushType::Guild_ExpDungeonOpen, PushType::Guild_ExpDungeonClose, guild, "expdungeon"},
    {PushType::Achievement_Complete, PushType::Achievement_Complete, {"AchievementWindow"}},
    {PushType::Mission_Complete, PushType::Mission_Complete, {"DailyMissionWindow"}},
    {PushType::Mail_Receive, PushType::Mail_Receive, {"MailWindow"}},
    {PushType::Character_SkillPointAvailable, PushType::Character_UnlockSkillSlot, {"SkillWindow"}},
    {PushType::Collection_FullImprintable,
     PushType::Collection_FullImprintable,
     {"CollectionWindow", ContentLockType::Collection}},
    {PushType::Friend_Requested, PushType::Friend_Requested, people, "Request"},
    {PushType::Friend_Accepted, PushType::Friend_Accepted, people, "Friend"},
    {PushType::Item_Broken, PushType::Item_Broken, {"CharacterWindow"}}};

} // namespace

void IngamePushManager::onEnable() {
    listen(pushed, [this](PushType type, const Subject& about) {
        if (!isNews(type)) return;
        PushData entry{type, toText(type)};
        std::visit(Describe{entry}, about);
        if (type == PushType::Collection_FullImprintable) {
            const auto* const thing = std::get_if<GetItemInfo>(&about);
            entry.data = thing ? collectionFor(*thing) : "";
            if (entry.data.empty()) return;
        }
        doPush(std::move(entry));
    });
    listen(removed, [this](PushType type, const std::string& data) { removeType(type, data); });
}

// A new level is worth a notice only when it brings something.
bool IngamePushManager::isNews(PushType type) {
    const TeamInfo* const mine = Session::getTeamInfo();
    if (type == PushType::Character_SkillPointAvailable)
        return mine && mine->getSkillPoint() + mine->getMasteryPoint() > 0;
    if (type != PushType::Character_UnlockSkillSlot) return true;
    const ContentsUnlockStore* const unlocks = ContentsUnlockStore::Instance;
    return unlocks && std::ranges::any_of(unlocks->getFirstUnlocks(), [](ContentType each) {
               return each >= ContentType::SkillSlot_01 && each <= ContentType::SkillSlot_06;
           });
}

// The kind of which he could fill one now, with such a thing. Empty for none.
std::string IngamePushManager::collectionFor(const GetItemInfo& thing) {
    const TeamInfo* const mine = Session::getTeamInfo();
    const CollectionTable* const table = Data::GetTable<CollectionTable>();
    if (!mine || !table) return {};
    const CollectionType type = thing.pet       ? CollectionType::Pet
                                : thing.vehicle ? CollectionType::Vehicle
                                                : CollectionType::Costume;
    const CollectionStock stock(*mine);
    const bool isFound =
        std::ranges::any_of(table->get(type), [&](auto* each) { return stock.canFill(*each); });
    return isFound ? toText(type) : "";
}

void IngamePushManager::doPush(PushData entry) {
    if (HasData(entry)) return;
    std::erase_if(storedList_, [&](const PushData& each) { return each.type == entry.type; });
    storedList_.push_back(entry);
    OnPushedEvent(entry);
    NotifierManager::Notify(NotifyType::IngamePush);
    SoundPlayer::PlaySfx("info_notification");
}

// --- The list ---

const PushData* IngamePushManager::find(const std::string& id) const {
    const auto found = std::ranges::find(storedList_, id, &PushData::id);
    return found == storedList_.end() ? nullptr : &*found;
}
bool IngamePushManager::HasData(const PushData& data) const {
    return std::ranges::any_of(
        storedList_, [&](const PushData& each) { return each.id == data.id && each.subid == data.subid; });
}
bool IngamePushManager::IsRemovable(const PushData& data) {
    return data.type != PushType::Item_Broken;
}

void IngamePushManager::removeType(PushType type, const std::string& data) {
    const auto isMeant = [&](const PushData& each) {
        return each.type == type && (data.empty() || each.data == data);
    };
    if (std::erase_if(storedList_, isMeant) > 0) NotifierManager::Notify(NotifyType::IngamePush);
}
void IngamePushManager::Remove(const std::string& id) {
    if (const PushData* const entry = find(id)) removeType(entry->type);
}
void IngamePushManager::RemoveAll(bool force) {
    std::erase_if(storedList_, [=](const PushData& each) { return force || IsRemovable(each); });
    NotifierManager::Notify(NotifyType::IngamePush);
}

void IngamePushManager::DoExecute(const std::string& id) {
    const PushData* const found = find(id);
    if (!found) return;
    const PushData entry = *found; // the window may remove it
    const auto* const goal = std::ranges::find_if(
        goals, [&](const Goal& each) { return entry.type >= each.first && entry.type <= each.last; });
    std::any page;
    if (goal != std::end(goals) && goal->page) page = std::string(goal->page);
    CollectionType collections{};
    if (entry.type == PushType::Collection_FullImprintable &&
        EnumUtil<CollectionType>::TryParse(entry.data, false, collections))
        page = collections;
    if (goal != std::end(goals)) leadTo(goal->way, page);
    if (entry.type == PushType::Battle_Open) leadToBattle(entry.subid);
    if (IsRemovable(entry)) removeType(entry.type);
}

} // namespace game
