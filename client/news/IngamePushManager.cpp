/*
 * Turns what features push into a short list of notices, saved per character, and opens the
 * matching window when one is tapped. A push goes through a static event to the listener that
 * onEnable sets up, which filters it, fills an entry from its subject and hands it to doPush.
 * Additions and removals change storedList_ and then call changed(), which notifies and writes the
 * list out. OnLogIn reads that text back, so the two must agree on its form. A tap arrives in
 * DoExecute, which looks up the goal for the type and then drops the notice if it may go.
 */
#include "client/news/IngamePushManager.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/app/storage/HeroDependency.h"
#include "client/net/session/HeroNews.h"
#include "client/net/session/Session.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/news/NotifierManager.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "data/collections/CollectionTable.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GuildFieldData.h"
#include "data/framework/Data.h"
#include "data/quests/AchievementTable.h"
#include "engine/loop/FrameLoop.h"
#include "messages/family/FamilyMemberInfo.h"
#include "records/guild/GuildExpDungeonSchema.h"
#include "records/guild/GuildRaidSchema.h"
#include "records/quests/AchievementSchemaBase.h"
#include "records/social/FamilySchema.h"
#include "state/collections/CollectionStock.h"

namespace game {

// constinit has both events ready before any dynamic initialisation, so their use does not depend
// on the order in which source files are initialised.
constinit Event<PushType, const IngamePushManager::Subject&> IngamePushManager::pushed;
constinit Event<PushType, const Text&> IngamePushManager::removed;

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

// What players call the battle that is held in a field: "Arena". Bosses of the open world go by their field.
std::string battleIn(const std::string& fieldId) {
    // A field without info counts as part of the open world. Its own name is also the fallback
    // when the content type has no text, so a missing translation does not leave the battle
    // unnamed.
    const FieldInfoData* const info = Data::FieldInfoTable()->Get(fieldId);
    const bool isInWorld = !info || info->contentType == ContentType::Battle_FieldBoss;
    const std::string name =
        isInWorld ? "" : LocalStringMgr::getString("contentsunlock", toText(info->contentType), true);
    return name.empty() ? FieldDescTool::buildFieldName(fieldId) : name;
}

// Visitor for the subject of a push, which writes into the entry through the reference. The plain
// overload for raids wins over the template for guild contents. The last overload takes what is
// left, such as monostate, item infos and achievements; onEnable looks at the latter two itself.
struct Describe {
    PushData& entry;

    void operator()(const IngamePushManager::Person& person) const {
        entry.subid = toText(person.id);
        entry.data = person.name.get();
    }
    template <std::derived_from<GuildContentSchema> Content>
    void operator()(const std::shared_ptr<Content>& content) const {
        // A null content leaves data absent, but the notice still comes.
        if (content) entry.data = FieldDescTool::buildFieldName(content->fieldId.get());
    }
    // Raids are named after their boss, as they share one field.
    void operator()(const std::shared_ptr<GuildRaidSchema>& raid) const {
        // A null raid, an unknown field and a field of another kind all end as a null lair, which
        // leaves data absent.
        const FieldData* const field = raid ? Data::FieldTable()->Get(raid->fieldId.get()) : nullptr;
        if (const auto* const lair = dynamic_cast<const GuildRaidData*>(field))
            entry.data = textOf("characternames", lair->bossType());
    }
    // Names the battles that are held in all these fields. The notice leads to a field only if there is just
    // one.
    void operator()(const std::vector<std::string>& fields) const {
        for (const std::string& each : fields)
            entry.data.edit() += (entry.data.empty() ? "" : ", ") + battleIn(each);
        // DoExecute hands subid to leadToBattle, so setting it here is what makes a tap go
        // straight to the one battle.
        if (fields.size() == 1) entry.subid = fields.front();
    }
    void operator()(const auto&) const {}
};

// Leads into the battle that is held there, or to where the field lies. Of several, players choose.
void leadToBattle(const std::string& fieldId) {
    // An id that the table does not know ends at the window with the battle times, which is also
    // the way for a notice about several fields.
    const FieldData* const field = Data::FieldTable()->Get(fieldId);
    if (!field) {
        leadTo({"BattleStatusTimeWindow", ContentLockType::BattleStatusTime});
    } else if (field->isField()) {
        leadTo({"WorldMapWindow"}, fieldId, fieldId);
    } else if (IMainUI::instance) {
        IMainUI::instance->openBattle(field->type, fieldId);
    }
}

// Where a tap on a notice leads, for the types from `first` to `last`.
struct Goal {
    // Both ends count, and the comparison goes by enum value. The row from Guild_RaidOpen to
    // Guild_RaidFail therefore includes Guild_RaidSuccess, and a type inserted between them in
    // PushType would join that row too.
    PushType first, last;
    Way way;
    const char* page = nullptr;
};
constexpr Way guild{"GuildWindow", ContentLockType::Guild};
constexpr Way people{"ChatWindow", ContentLockType::Chat};
// DoExecute takes the first row that fits, so rows should not overlap. Types without a row, such
// as Guild_Ban or Friend_Broken, open no window from here; Battle_Open is led by its field
// instead.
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
    {PushType::Friend_RequestSent, PushType::Friend_RequestSent, people, "Request"},
    {PushType::Propose_Requested, PushType::Propose_Requested, people, "Propose"},
    {PushType::Propose_Accepted, PushType::Propose_Accepted, people, "Family"},
    {PushType::Propose_Refuse, PushType::Propose_RequestSent, people, "Propose"},
    {PushType::Adopt_Spouse_Requested, PushType::Adopt_Spouse_Accepted, people, "Child"},
    {PushType::Adopt_Child_Accepted, PushType::Adopt_Child_Accepted, people, "Family"},
    {PushType::Adopt_Child_Refuse, PushType::Adopt_Child_Request_Refuse, people, "Child"},
    {PushType::Item_Broken, PushType::Item_Broken, {"CharacterWindow"}}};

} // namespace

// Tells which contents a new level or quest has opened. That comes before other notices of the same level,
// which would otherwise not count them as new.
static void showUnlocked() {
    // The store is looked up when the posted call runs, not when it is posted, hence the null
    // check inside.
    FrameLoop::post([] {
        const ContentsUnlockStore* const unlocks = ContentsUnlockStore::Instance;
        if (unlocks) heroNews.contentsOpen(unlocks->getFirstUnlocks());
    });
}

void IngamePushManager::onEnable() {
    listen(pushed, [this](PushType type, const Subject& about) {
        // This stands before the filter, so a push that isNews turns down still gets new contents
        // announced.
        showUnlocked();
        if (!isNews(type)) return;
        PushData entry{type};
        // The id is what HasData compares and what DoExecute and Remove search for. For an
        // achievement, describeAchievement replaces it below with the achievement's number.
        if (type != PushType::Guild_RaidSuccess) entry.id = toText(type);
        std::visit(Describe{entry}, about);
        // The entry needs a kind of collection here. Without an item info, or when nothing can be
        // completed, data is empty and the push ends without a notice.
        if (type == PushType::Collection_FullImprintable) {
            const auto* const thing = std::get_if<GetItemInfo>(&about);
            entry.data = thing ? checkCollection(*thing) : "";
            if (entry.data.empty()) return;
        }
        // A subject of another kind skips this check and passes. An achievement subject that holds
        // null is turned down.
        const auto* const progress = std::get_if<std::shared_ptr<AchievementSchemaBase>>(&about);
        if (progress && !describeAchievement(progress->get(), entry)) return;
        doPush(std::move(entry));
    });
    listen(removed, [this](PushType type, const Text& data) { removeType(type, data); });
}

// A new level is worth a notice only when it brings something.
bool IngamePushManager::isNews(PushType type) {
    if (type == PushType::Character_SkillPointAvailable)
        return NotifierManager::check({NotifyType::Skill, NotifyType::Job, NotifyType::Mastery}) > 0;
    if (type != PushType::Character_UnlockSkillSlot) return true;
    const ContentsUnlockStore* const unlocks = ContentsUnlockStore::Instance;
    // Relies on the six skill slots standing together and in order in ContentType. Without the
    // store there is no notice.
    return unlocks && std::ranges::any_of(unlocks->getFirstUnlocks(), [](ContentType each) {
               return each >= ContentType::SkillSlot_01 && each <= ContentType::SkillSlot_06;
           });
}

// The kind of collection that the player could complete now with such a thing; empty for none.
std::string IngamePushManager::checkCollection(const GetItemInfo& thing) {
    const TeamInfo* const mine = Session::getTeamInfo();
    const CollectionTable* const table = Data::GetTable<CollectionTable>();
    if (!mine || !table) return {};
    // Whatever is neither pet nor vehicle counts as a costume, materials included. The thing only
    // selects the kind; whether something can be completed is judged from all that the team has.
    const CollectionType type = thing.pet       ? CollectionType::Pet
                                : thing.vehicle ? CollectionType::Vehicle
                                                : CollectionType::Costume;
    const CollectionStock stock(*mine);
    const bool isFound =
        std::ranges::any_of(table->get(type), [&](auto* each) { return stock.canFill(*each); });
    return isFound ? toText(type) : "";
}

// Remembers that a step of an achievement was told. False if that was done before.
bool IngamePushManager::AddProcessedAchievement(int32_t achievementId, int32_t step) {
    // try_emplace leaves a known entry alone. For that case exchange stores the higher step and
    // returns the old one: with 2 stored, step 3 gives 2 < 3, which is news, and a late step 2
    // then gives 3 < 2, which is not. The stored step never goes down.
    const auto [told, isFirst] = achievementStepTable_.try_emplace(achievementId, step);
    return isFirst || std::exchange(told->second, std::max(told->second, step)) < step;
}
bool IngamePushManager::describeAchievement(const AchievementSchemaBase* progress, PushData& entry) {
    // The step is recorded only after these checks, so progress that cannot be completed yet does
    // not use up its later notice.
    if (!progress || progress->step < 0 || !progress->isCompletable()) return false;
    entry.id = toText(progress->achievementId());
    entry.data = toText(Data::AchievementTable()->Get(progress->achievementId())->category);
    return AddProcessedAchievement(progress->achievementId(), progress->step);
}

void IngamePushManager::doPush(PushData entry) {
    // Type and data do not matter for this test. With a friend request from person 7 in the list,
    // another from 7 is dropped without a sound, while one from 9 replaces it through the erase
    // below.
    if (HasData(entry)) return;
    std::erase_if(storedList_, [&](const PushData& each) { return each.type == entry.type; });
    storedList_.push_back(entry);
    // Listeners get the local copy, so the reference stays valid even if one of them changes the
    // list.
    OnPushedEvent(entry);
    SoundPlayer::PlaySfx("info_notification");
    changed();
}

// --- What is saved: "id;subid;type;data", joined by "," ---

static std::string escaped(const std::string& text) {
    // The percent sign must be escaped as well, or a text that already contains "%2C" would come
    // back as a comma.
    std::string safe;
    for (const char each : text) {
        if (each == ',' || each == ';' || each == '%') {
            safe += each == ',' ? "%2C" : each == ';' ? "%3B" : "%25";
        } else {
            safe += each;
        }
    }
    return safe;
}
static std::string plain(std::string_view saved) {
    std::string text(saved);
    // The percent sign has to come last. A saved "%252C" holds no "%2C", so it only becomes "%2C",
    // as it was; decoding "%25" first would turn it into a comma. The search goes on behind each
    // replaced sign, so a decoded sign is not read again.
    for (const auto& [code, sign] : {std::pair("%2C", ","), std::pair("%3B", ";"), std::pair("%25", "%")}) {
        for (std::size_t at = 0; (at = text.find(code, at)) != text.npos; ++at) text.replace(at, 3, sign);
    }
    return text;
}

void IngamePushManager::changed() const {
    NotifierManager::Notify(NotifyType::IngamePush);
    const uint64_t teamId = Session::teamId();
    // Without a team there is no key to save under, but the notification has gone out already.
    if (teamId == 0) return;
    std::string saved;
    for (const PushData& each : storedList_) {
        if (each.type == PushType::Battle_Open) continue; // is over by the next time
        saved += saved.empty() ? "" : ",";
        saved +=
            format("{0};{1};{2};{3}", escaped(each.id), escaped(each.subid), each.type, escaped(each.data));
    }
    // An empty list is saved as an empty text, which OnLogIn takes as nothing to load.
    ClientSaveData::HeroDependency::Set<IngamePushManager>(teamId, saved);
}

void IngamePushManager::OnLogIn(TeamInfo& teamInfo) {
    storedList_.clear();
    const std::string saved = ClientSaveData::HeroDependency::Get<IngamePushManager>(teamInfo.Id());
    if (saved.empty()) return;
    for (const std::string_view line : split(saved, ',')) {
        const auto fields = split(line, ';');
        // Separators inside texts are escaped, so an intact line has exactly four fields. On
        // damage the lines read so far are dropped too, and changed() inside RemoveAll replaces
        // the saved text if the session has a team.
        if (fields.size() != 4) return RemoveAll(true); // it is damaged
        PushData entry{{}, plain(fields[0]), plain(fields[1])};
        if (!fields[3].empty()) entry.data = plain(fields[3]);
        // An entry whose type cannot be parsed is skipped, and the others are kept.
        if (EnumUtil<PushType>::TryParse(fields[2], true, entry.type))
            storedList_.push_back(std::move(entry));
    }
    NotifierManager::Notify(NotifyType::IngamePush);
}

// --- The list ---

const PushData* IngamePushManager::find(const std::string& id) const {
    // Finds the oldest match. The pointer leads into storedList_ and is good only until the list
    // changes.
    const auto found =
        std::ranges::find_if(storedList_, [&](const PushData& each) { return each.id.get() == id; });
    return found == storedList_.end() ? nullptr : &*found;
}
bool IngamePushManager::HasData(const PushData& data) const {
    return std::ranges::any_of(
        storedList_, [&](const PushData& each) { return each.id == data.id && each.subid == data.subid; });
}
bool IngamePushManager::IsRemovable(const PushData& data) {
    return data.type != PushType::Item_Broken;
}

void IngamePushManager::removeType(PushType type, const Text& data) {
    const auto isMeant = [&](const PushData& each) {
        return each.type == type && (data.absent() || each.data == data);
    };
    // Saves and notifies only if something went, so a removal that matches nothing costs no write.
    if (std::erase_if(storedList_, isMeant) > 0) changed();
}
void IngamePushManager::Remove(const std::string& id) {
    // The type is passed by value, so it outlives the entry that is erased.
    if (const PushData* const entry = find(id)) removeType(entry->type);
}
void IngamePushManager::RemoveAll(bool force) {
    std::erase_if(storedList_, [=](const PushData& each) { return force || IsRemovable(each); });
    changed();
}

void IngamePushManager::DoExecute(const std::string& id) {
    const PushData* const found = find(id);
    if (!found) return;
    const PushData entry = *found; // the window may remove it
    const auto* const goal = std::ranges::find_if(
        goals, [&](const Goal& each) { return entry.type >= each.first && entry.type <= each.last; });
    const bool isTask =
        entry.type == PushType::Achievement_Complete || entry.type == PushType::Mission_Complete;
    // Holds a std::string for most pages but a CollectionType for collections, so the receiving
    // window must ask for the right type. It stays empty when there is no page to choose.
    std::any page;
    if (goal != std::end(goals) && goal->page) page = std::string(goal->page);
    // The category of the achievement takes precedence over a page from the table.
    if (isTask && !entry.data.empty()) page = entry.data.get();
    CollectionType collections{};
    if (entry.type == PushType::Collection_FullImprintable &&
        EnumUtil<CollectionType>::TryParse(entry.data.get(), false, collections))
        page = collections;
    const bool isRequest =
        entry.type == PushType::Friend_Requested || entry.type == PushType::Friend_RequestSent;
    const std::string partner = isRequest ? entry.subid.get() : ""; // he may want to ask who that is
    if (goal != std::end(goals)) leadTo(goal->way, page, partner);
    if (entry.type == PushType::Battle_Open) leadToBattle(entry.subid);
    // This also runs for types without a goal: a tap then merely clears the notice. It removes by
    // type, which is enough as doPush keeps one entry for each.
    if (IsRemovable(entry)) removeType(entry.type);
}

} // namespace game
