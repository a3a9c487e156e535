/*
 * Holds the state of the signed-in player and his character in one component, on an object that
 * outlives scene changes. setTeamInfo() fills it when a character is chosen or comes back after a
 * lost connection, and Logout() takes the character away again. In between, onFrame() expires
 * waiting items, removes ended collections and changes fatigue, while inventory events lead to new
 * notices. Static getters can be called at any time and give null, 0 or an empty value without a
 * session or character. Pausing and resuming the application decide how a lost connection is
 * handled.
 */
#include "client/net/session/Session.h"

#include <algorithm>
#include <unordered_map>

#include "battle/abilities/MonsterAbilityContextFactory.h"
#include "client/app/loading/UnifiedSceneManager.h"
#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/login/LoginModule.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/FamilyMessages.h"
#include "client/net/session/FriendMessages.h"
#include "client/net/session/SessionMessages.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/net/shortcuts/ShortcutSlotDataSource_TeamInfo.h"
#include "client/net/stores/FamilyList.h"
#include "client/net/stores/FriendList.h"
#include "client/net/stores/MailStock.h"
#include "client/net/stores/PartyManager.h"
#include "client/net/stores/SystemBuffStore.h"
#include "client/news/CollectionNotifierCache.h"
#include "client/news/IngamePushManager.h"
#include "client/news/NotifierManager.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/web/VexaWebWindow.h"
#include "client/ui/windows/UnderWay.h"
#include "client/ui/windows/WindowManager.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/events/EventDataType.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/device/Application.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/SceneObject.h"
#include "messages/character/Settings.h"
#include "messages/guild/Guilds.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/guildbattles/GuildUnions.h"
#include "messages/inventory/TempInventory.h"
#include "messages/login/Ping.h"
#include "records/events/EventUserInfo.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/collections/Collecting.h"

namespace game {

// constinit has these events ready before any dynamic initialization, so static objects in other
// files can already listen to them.
constinit Event<const RewardInfo&> Session::onApplyReward;
constinit Event<> Session::onModifiedInventory;
constinit Event<> Session::onDungeonWaitingRoomChanged;
constinit Event<> Session::pkDeathStateChanged;

// --- The session ---

Session& Session::init() {
    // An earlier session is destroyed at once, together with its message components, so that two
    // of them do not handle the same messages.
    release();
    SceneObject* object = SceneObject::create("Session");
    object->keepAcrossScenes();
    // Set before the message components are added, since they reach the stores through
    // Session::instance().
    instance_ = object->add<Session>();
    object->add<SessionMessages>();
    object->add<FriendMessages>();
    object->add<FamilyMessages>();
    return *instance_;
}

void Session::release() {
    if (instance_) instance_->object()->destroyNow();
}

// The stores exist from the start, because message handlers use them without a null check,
// possibly before a character is chosen.
Session::Session()
    : friendList(std::make_shared<FriendList>()),
      familyList(std::make_shared<FamilyList>()),
      systemBuffStore_(std::make_shared<SystemBuffStore>()) {}

void Session::onCreate() {
    listen(Application::paused, [this](bool paused) { paused ? pauseApp() : resumeApp(); });
    listen(onModifiedInventory, [this] { checkInventory(); });
    listen(onApplyReward, [this](const RewardInfo& reward) {
        if (reward.items.empty() && !reward.materials.empty()) checkInventory();
    });
}

void Session::onFrame() {
    // The steps below use teamInfo without checking it again.
    if (!teamInfo) return;
    expireTempInventory();
    Collecting::removeEnded(teamInfo->collection, TimeUtil::GetCurrentUSec()); // the server does so, too
    tire();
}

// --- Who plays ---

EventUserInfo* Session::getUserEventInfo() {
    return instance_ ? instance_->eventUserInfo.get() : nullptr;
}

uint64_t Session::teamId() {
    const TeamInfo* team = getTeamInfo();
    return team ? team->Id() : 0;
}

RaceType Session::raceType() {
    const TeamInfo* team = getTeamInfo();
    return team ? team->raceType() : RaceType();
}

static std::shared_ptr<LoginStep::User> user() {
    return LoginModule::Instance ? LoginModule::Instance->user() : nullptr;
}

uint64_t Session::userNid() {
    return user() ? user()->userNid : 0;
}

bool Session::IsManager() {
    // BlockCheat overrides both sources of the right, the session's own flag and that of the
    // signed-in user.
    return !BlockCheat && (isManager_ || (user() && user()->isManager));
}

std::string Session::CurrentServerName() {
    return ClientSaveData::LastServerName.get();
}

void Session::SetCurrentServerName(const std::string& name) {
    ClientSaveData::LastServerName.set(name);
}

std::string Session::TeamId() const {
    // A text for display, unlike teamId(): the id 12 gives "UN12".
    return format("UN{0}", teamId());
}

uint64_t Session::guildId() const {
    return guildJoinState ? guildJoinState->guildId : 0;
}

std::shared_ptr<AvatarGuildSchema> Session::getAvatarGuild() const {
    return teamInfo ? teamInfo->getAvatar(guildJoinState.get()) : nullptr;
}

std::shared_ptr<MonsterAbilityContext> Session::GetAbilityContext() const {
    if (!teamInfo) return nullptr;
    // The hero is cloned so that the context keeps the values of this moment. BattlePowerUpHelper
    // compares one from before a change with one from after it, and gives both back through
    // MonsterAbilityContextFactory::Release(), as any caller should.
    return MonsterAbilityContextFactory::Alloc(teamInfo->CreateHero(guildJoinState.get())->Clone());
}

std::shared_ptr<ShortcutSlotDataSource_TeamInfo> Session::GetShortcutSlotDataSourceTeamInfo() {
    return instance_ ? instance_->shortcutSlotSource_ : nullptr;
}

std::shared_ptr<SystemBuffStore> Session::GetSystemBuffStore() {
    return instance_ ? instance_->systemBuffStore_ : nullptr;
}

// --- Selecting and leaving a character ---

static uint64_t keyOf(const TeamUniqueElementSchemaBase& row) {
    // The key by which keepRows() recognizes a row. The overload below does the same for
    // materials, whose id is a method.
    return row.Id;
}
static uint64_t keyOf(const MaterialSchema& stack) {
    return stack.ID();
}

// After a new sign-in: keeps the objects that windows may hold, and gives them their present values. An
// answer may have been lost with the connection.
template <class Row>
static void keepRows(std::initializer_list<const std::vector<std::shared_ptr<Row>>*> before,
                     std::initializer_list<std::vector<std::shared_ptr<Row>>*> now) {
    std::unordered_map<uint64_t, std::shared_ptr<Row>> known;
    for (const auto* const list : before) {
        // emplace() does not overwrite, so if an id occurs twice, the first object is kept.
        for (const auto& each : *list) known.emplace(keyOf(*each), each);
    }
    for (auto* const list : now) {
        for (auto& each : *list) {
            const auto same = known.find(keyOf(*each));
            // Example: a window holds stack 7 with 3 pieces, and the server now says 5. The old
            // object gets the 5 and takes the place of the new one in the list, so the window
            // shows the right number. A row that is new stays as it came, and an old one that the
            // server no longer lists is not brought back.
            if (same == known.end() || same->second == each) continue;
            *same->second = *each;
            each = same->second;
        }
    }
}
static void keepThings(const TeamInfo& before, TeamInfo& now) {
    const Inventory& had = before.inventory;
    Inventory& has = now.inventory;
    // The three lists are searched together, so an item that has moved from the bag to the
    // equipment, or back, still finds its old object.
    keepRows<ItemSchema>({had.equips.get(), &had.items, &had.costumes},
                         {has.equips.get(), &has.items, &has.costumes});
    keepRows<MaterialSchema>({&had.stackables, &had.craftMaterials}, {&has.stackables, &has.craftMaterials});
    keepRows<PetSchema>({&before.petList}, {&now.petList});
    keepRows<VehicleSchema>({&before.vehicleList}, {&now.vehicleList});
}
// The last choice may have been lost with the line. The player would hear again whom he has just silenced.
static void keepOptions(const TeamInfo& before, TeamInfo& now) {
    // Here the values of the client win over those of the server, the reverse of keepThings().
    // They are then sent, so that the server has them as well.
    now.options = before.options;
    NetMsg::ChangeOption change;
    change.options = std::make_shared<OptionSchema>(now.options);
    NetMsgExtension::Request(change);
}

void Session::setTeamInfo(std::shared_ptr<TeamInfo> newTeamInfo,
                          std::shared_ptr<EventUserInfo> newEventUserInfo,
                          std::shared_ptr<GuildJoinStateSchema> newGuildJoinState,
                          const List<std::shared_ptr<NetMsg::FriendInfo>>& friends,
                          std::shared_ptr<UserPurchaseInfo> newUserPurchaseInfo) {
    // Has to be found out before teamInfo is replaced below. Another character, or the first one,
    // takes everything as the server sent it.
    const bool comesBack = teamInfo && teamInfo->Id() == newTeamInfo->Id(); // after a lost connection
    if (comesBack) {
        keepThings(*teamInfo, *newTeamInfo);
        keepOptions(*teamInfo, *newTeamInfo);
    }
    teamInfo = std::move(newTeamInfo);
    raceTypeVarient = "_" + toLower(teamInfo->raceType().ToString());
    teamInfo->isAdult = VersionCheckModule::IsAdult();
    eventUserInfo = std::move(newEventUserInfo);
    guildJoinState = std::move(newGuildJoinState);
    friendList = std::make_shared<FriendList>(friends);
    // Points into teamInfo and shares its ownership, so the whole TeamInfo lives as long as
    // somebody holds this pointer. It has to be made anew for each TeamInfo.
    blockUserInfo = {teamInfo, &teamInfo->blockUserInfo};
    userPurchaseInfo = std::move(newUserPurchaseInfo);
    systemBuffStore_ = std::make_shared<SystemBuffStore>();
    socialGroup = nullptr; // the server tells of it to who has asked since he signed in
    // Compares with the old source, so it has to come before the next line replaces it. If the
    // slots showed another source, that one stays.
    const bool showsOwnSlots = comesBack && ShortcutSlotDataMgr::source() == shortcutSlotSource_;
    shortcutSlotSource_ = std::make_shared<ShortcutSlotDataSource_TeamInfo>(teamInfo);
    if (showsOwnSlots)
        ShortcutSlotDataMgr::init(shortcutSlotSource_); // he can change them before he is there
    // The answer to a report may have been lost with the connection. Without this, nothing would
    // expire any longer.
    pauseUpdateTempInventory_ = false;
    KickFromServer = false; // whoever it was: the player is back

    // The inventory came with the new TeamInfo, so the callback has to be set again at each
    // sign-in.
    teamInfo->inventory.OnUnEquipItem = OnUnEquipItem;
    teamInfo->tempInventory.refreshBelongs();
    teamInfo->inventory.removeInvalidItems();
    Notifier::teamId = teamInfo->Id();
    if (GuildJoinStateSchema::hasJoinedGuild(guildJoinState.get(), GuildMemberType::Member)) requestGuild();
    ModuleManager::OnLogIn(*teamInfo);
    CollectionNotifierCache::OnInit(*teamInfo);
    familyList->RefreshFamilyList();
    // Runs tellNews() for friends and for families. Both need the new character and the new lists,
    // so this comes last.
    FriendList::changed();
}

// Asks for everything about the player's guild. DataStore takes the replies.
void Session::requestGuild() {
    NetMsg::GuildGetBasicInfo info;
    info.id = guildId();
    NetMsgExtension::Request(info);
    NetMsgExtension::Request(NetMsg::GetGuildRaidList());
    if (!ContentLocks::get().isLock(ContentLockType::GuildUnion, false)) {
        NetMsgExtension::Request(NetMsg::GuildUnionList());
    }
}

void Session::Logout() {
    const auto teams = LoginModule::Instance ? LoginModule::Instance->teamList() : nullptr;
    // Brings the character in the selection list up to date with what he wears now. This has to
    // happen while teamInfo is still there.
    if (teamInfo && teams) {
        teams->Replace(SimpleTeamInfo::create(teamInfo->team, *teamInfo->inventory.equips));
    }
    // Called before the character is taken away, so that modules can still read him while they
    // clean up.
    ModuleManager::OnLogOut();
    raceTypeVarient.clear();
    shortcutSlotSource_ = nullptr;
    // From here on teamId() is 0 and onFrame() does nothing. Who still holds the TeamInfo keeps it
    // alive, but the session no longer changes it.
    teamInfo = nullptr;
    guildJoinState = nullptr;
    socialGroup = nullptr;
    pauseUpdateTempInventory_ = false;
    PartyManager::instance().ClearFieldPartyMember();
    PartyManager::instance().SetMembers(0, NetMsg::PartyType::Dungeon, {}); // he plays no part in it
    GameTime::Logout();
}

// --- The character ---

void Session::setSocialGroup(std::shared_ptr<NetMsg::SocialGroupInfo> newSocialGroup) {
    socialGroup = std::move(newSocialGroup);
    Logger::Log("socialGroup initialized!!!!");
}

void Session::UpdateEventDataSchema(EventRestrictType restrictType,
                                    const std::shared_ptr<EventDataSchema>& dataSchema) {
    // An event that is bound to the user belongs to the account, any other to the character. If
    // that one is missing, the update is dropped.
    if (restrictType == EventRestrictType::User) {
        if (eventUserInfo) eventUserInfo->updateEventDataSchema(dataSchema);
    } else if (teamInfo) {
        teamInfo->updateEventDataSchema(dataSchema);
    }
}

// Chooses a pet. The last one is not in use any longer, so it may count for a collection.
void Session::SetSelectPetId(uint64_t petId) {
    TeamInfo* team = getTeamInfo();
    if (!team) return;
    // Read before the id changes, as getSelectedPet() would give the new pet afterwards. It is
    // reported only after the change, when the team no longer counts it as in use.
    const auto before = team->getSelectedPet();
    team->team.selectedPetId = petId;
    if (before) CollectionNotifierCache::OnAdded(*before, *team);
}

void Session::SetSelectVehicleId(uint64_t vehicleId) {
    TeamInfo* team = getTeamInfo();
    if (!team) return;
    // The same order as for pets: get the old one, change the id, then report it.
    const auto before = team->getSelectedVehicle();
    team->team.selectedVehicleId = vehicleId;
    if (before) CollectionNotifierCache::OnAdded(*before, *team);
}

// Static, so that the inventory can keep it as a plain callback. It looks the character up at each
// call and ignores an id that is not found.
void Session::OnUnEquipItem(uint64_t itemId) {
    const TeamInfo* team = getTeamInfo();
    const auto item = team ? team->findItem(itemId) : nullptr;
    if (item) CollectionNotifierCache::OnAdded(*item, *team);
}

void Session::checkInventory() {
    if (teamInfo) CollectionNotifierCache::OnBagChanged(*teamInfo);
    for (const NotifyType type : {NotifyType::Combine, NotifyType::Craft, NotifyType::Collection}) {
        NotifierManager::Notify(type);
    }
    CheckItemBroken();
}

void Session::CheckItemBroken() const {
    if (!teamInfo) return;
    // Looks only at what is worn. The notice therefore goes when the broken piece is repaired and
    // also when it is taken off.
    if (std::ranges::any_of(*teamInfo->inventory.equips, &ItemSchema::broken)) {
        IngamePushManager::Push(PushType::Item_Broken);
    } else {
        IngamePushManager::Remove(PushType::Item_Broken);
    }
}

void Session::SetPkDeath(int32_t pkDeathCount, uint32_t pkDeathTime) {
    if (!teamInfo) return;
    // The server's clock may be a moment ahead, and a death that is to come counts as forgotten.
    teamInfo->team.pkDeathTime = std::min(pkDeathTime, TimeUtil::GetCurrentUSec());
    teamInfo->team.pkDeathCount = pkDeathCount;
    pkDeathStateChanged();
}

void Session::expireTempInventory() {
    const uint32_t expiration = teamInfo->tempInventory.getExpirationTime();
    // An expiration of 0 means that nothing runs out. While a report is under way none is sent, as
    // this is called in each frame.
    if (pauseUpdateTempInventory_ || expiration == 0 || TimeUtil::GetCurrentUSec() < expiration) return;
    if (UnderWay<NetMsg::MoveInventoryFromTemp>::isAny()) return; // the answer moves what is still here
    NetMsg::TempItemExpired report;
    report.itemId = teamInfo->tempInventory.getExpiredAll();
    // Nothing is sent for an empty list, and the pause below is not set either, since no answer
    // would end it.
    if (report.itemId.empty()) return;
    // The items go at once, without waiting for the server's answer.
    teamInfo->expiredTempInventory(report.itemId);
    fireInventoryModified(); // he may look at one of them
    // Set before the request, so that even an immediate answer can clear it.
    pauseUpdateTempInventory_ = true;
    // The session may be gone when the answer comes, so it is held by a Ref that is checked first.
    // Both outcomes end the pause: after a failure, later items must still be able to expire.
    const auto answered = [self = Ref(this)] {
        if (self) self->pauseUpdateTempInventory_ = false;
    };
    NetMsgExtension::Request(
        report,
        [=](const NetMsg::TempItemExpired::Result&) {
            WindowManager::Invalidate();
            answered();
        },
        [=](const ReqError&) { answered(); }, 30'000);
}

void Session::tire() {
    const auto* parameters = Data::GameParameters();
    // Without the game's data the upper limit is unknown, so fatigue stays as it is.
    if (!parameters) return;
    const auto grow = [&](float& fatigue, float speed) {
        // Scaled by the time of the frame, so the result does not depend on the frame rate: 10 at
        // a speed of 2 becomes 10.1 after a frame of 0.05. A negative speed lets the hero recover,
        // and 0 and fatigueMax are the limits.
        fatigue = std::clamp(fatigue + FrameLoop::deltaTime() * speed, 0.0f, parameters->fatigueMax);
    };
    grow(teamInfo->team.battleFatigue, battleFatigueSpeed);
    grow(teamInfo->team.resrcFatigue, resrcFatigueSpeed);
}

// --- The application ---

static bool isConnected() {
    return GameClient::Instance && GameClient::Instance->IsConnected(false);
}

static void reportPause(bool paused, bool switchingApp) {
    NetMsg::AppPauseState state;
    state.pauseStatus = paused;
    state.switchingApp = switchingApp;
    // Without a connection the report is dropped and not sent later.
    if (isConnected()) NetMsgExtension::Request(state);
}

void Session::pauseApp() {
    PausingApp = true;
    reportPause(true, SwitchingApp);
    // Taken from the device's clock, as resumeApp() does, since the two are subtracted.
    if (!SwitchingApp) pausedTime = DateTimeOffset::deviceNow();
}

void Session::resumeApp() {
    PausingApp = false;
    reportPause(false, false);
    if (isConnected() && CurrentBattle::hero()) MailStock::refreshMailStatus();
    // Cleared only after the resume, so the mark holds for one pause and has to be set again for
    // the next.
    SwitchingApp = false;
    if (isConnected()) return;
    constexpr int64_t patience = 5 * DateTimeOffset::ticksPerMinute;
    // After a pause of 4 minutes the connection is treated as lost and the player can get back to
    // his game. From exactly 5 minutes on he is sent to the login scene instead.
    if (DateTimeOffset::deviceNow().utcTicks() - pausedTime.utcTicks() >= patience) {
        UnifiedSceneManager::wanted(SceneType::LoginScene);
    } else {
        Logger::Info("Network is not connected");
        GameClient::connectionLost();
        if (teamInfo) VexaWebWindow::Close(); // it would cover the way back. At the title it may be a sign-in
    }
}

} // namespace game
