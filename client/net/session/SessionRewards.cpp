/*
 * Gives a reward to the selected character and spreads the news of it. Session::applyReward first
 * changes the TeamInfo, then has RewardNews show popups, log lines, sounds and badges, and after
 * that handles opened contents, expansions and recipes. Listeners of onApplyReward come near the
 * end, when all of this is in place. What must be known about the state before the reward is read
 * ahead of the change, so the order of steps in applyReward matters.
 */
#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/net/loot/AutoFeedManager.h"
#include "client/net/session/BattlePowerUpHelper.h"
#include "client/net/session/HeroNews.h"
#include "client/net/session/Session.h"
#include "client/news/CollectionNotifierCache.h"
#include "client/news/IngamePushManager.h"
#include "client/news/LocalSystemMsgs.h"
#include "client/news/NotifierManager.h"
#include "client/news/SystemMsgStore.h"
#include "client/news/badges/LocalSavedNotifier.h"
#include "client/news/events/EventDataManager.h"
#include "client/platform/services/AdModuleMgr.h"
#include "client/texts/QuestDescTool.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/WindowManager.h"
#include "data/craft/CraftTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/quests/QuestTable.h"
#include "records/events/EventDataSchema.h"
#include "records/quests/QuestScrollSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/rewards/Expansion.h"
#include "state/rewards/RewardInfo.h"

namespace game {

namespace {

// Looks at items and materials only; the lambda is generic because the two lists hold different
// types. Entries must not be null.
bool willExpire(const RewardInfo& reward) {
    const auto expires = [](const auto& thing) { return thing->HasExpiration(); };
    return std::ranges::any_of(reward.items, expires) || std::ranges::any_of(reward.materials, expires);
}

// What the player sees and the character's other things learn of a reward that the character has got.
class RewardNews {
public:
    RewardNews(const RewardInfo& reward, const RewardDisplay& display, const TeamInfo& team)
        : reward_(reward), display_(display), team_(team) {}

    void tell() const {
        if (IMainUI* const ui = IMainUI::instance) {
            ui->refreshHero();
            ui->InvalidateChatWindow();
        }
        if (reward_.exp.present()) tellExp(*reward_.exp);
        tellPets();
        tellItems();
        tellScrolls();
        tellMoney();
    }

private:
    void tellExp(const GainExpInfo& exp) const {
        // A gain of 0 is left out of the log only when the rate is not 0: gain 0 with rate 0 still
        // gets its line, gain 0 with rate 5 does not.
        if (exp.gainExp > 0 || exp.expRate == 0) SystemMsgStore::Add(std::make_shared<LocalGetExpLog>(exp));
        if (display_.showGetPoint) heroNews.exp(exp.gainExp, exp.expRate);
        if (!exp.isLevelUp) return;
        SoundPlayer::PlaySfx("levelup");
        heroNews.level(exp.newLevel);
        IngamePushManager::Push(PushType::Character_SkillPointAvailable);
        IngamePushManager::Push(PushType::Character_UnlockSkillSlot);
        NotifierManager::Notify(NotifyType::Skill);
        NotifierManager::Notify(NotifyType::Mastery);
    }

    // The display options only hold back the popup; the line in the log is written in either case.
    void tellThing(const GetItemInfo& info, bool popsUp) const {
        if (popsUp) heroNews.thing(info);
        SystemMsgStore::Add(LocalSystemMsg::of(info));
    }

    void tellPets() const {
        for (const auto& pet : reward_.pets) {
            CollectionNotifierCache::OnAdded(*pet, team_);
            tellThing({.pet = pet}, display_.showGetPetVeh);
            NotifierManager::Notify(NotifyType::Pet);
        }
        for (const auto& vehicle : reward_.vehicles) {
            CollectionNotifierCache::OnAdded(*vehicle, team_);
            tellThing({.vehicle = vehicle}, display_.showGetPetVeh);
            NotifierManager::Notify(NotifyType::Vehicle);
        }
    }

    void tellItems() const {
        for (const auto& item : reward_.items) {
            GetItemInfo info{.item = item};
            // Asked before tellThing, so that popup and log line both carry what the item was fed
            // to. Without the option or the manager fedTo stays as it was initialised.
            if (display_.autoFeed && AutoFeedManager::Instance) {
                info.fedTo = AutoFeedManager::Instance->OnGetEquip(*item);
            }
            // Items without data, or that are not equipment, get no popup whatever the options
            // say, only their line in the log.
            const bool isEquip = item->data() && item->data()->isEquip();
            if (item->data() && item->data()->isCostume()) LocalSavedNotifier::items.AddNew(toText(item->Id));
            tellThing(info, display_.showGetItem && isEquip);
        }
        for (const auto& stack : reward_.materials) {
            tellThing({.mat = stack}, display_.showGetItem);
        }
        if (reward_.items.empty()) return;
        SoundPlayer::PlaySfx("getitem");
        tellCollectors();
        Session::fireInventoryModified();
    }

    void tellScrolls() const {
        for (const auto& scroll : reward_.questScroll) {
            const QuestData* const quest = Data::QuestTable()->Get(scroll->subId);
            if (!quest) continue;
            const std::string title = QuestDescTool::BuildTitle(*quest);
            Toast::ShowMsg(hint(Toast::KeyWithParam("questscroll.found", {title})));
        }
    }

    // Tells of costumes, pets and vehicles, with which the player may complete a collection.
    void tellCollectors() const {
        const auto push = [](const GetItemInfo& info) {
            IngamePushManager::Push(PushType::Collection_FullImprintable, info);
        };
        for (const auto& item : reward_.items) {
            if (item->data() && item->data()->isCostume()) push({.item = item});
        }
        for (const auto& vehicle : reward_.vehicles) push({.vehicle = vehicle});
        for (const auto& pet : reward_.pets) push({.pet = pet});
    }

    // Shows one kind of money, the first one of which there is some.
    void tellMoney() const {
        // The order decides which one is shown: with 5 Topaz and 300 Gold the player sees 5 Topaz
        // and nothing of the Gold. With 0 Topaz the loop goes on to Gold. The sound plays even
        // when the display hides points.
        for (const RewardType type : {RewardType::Topaz, RewardType::Gold}) {
            const int64_t amount = reward_.points->Get(type);
            if (amount < 1) continue;
            SoundPlayer::PlaySfx("getmoney");
            if (display_.showGetPoint) heroNews.points(type, amount);
            return;
        }
    }

    // References, not copies: an object of this class must not outlive the call that made it.
    // applyReward uses it as a temporary within one statement.
    const RewardInfo& reward_;
    const RewardDisplay& display_;
    const TeamInfo& team_;
};

// The recipe becomes available in any case; the badge for a new one needs the table and an entry
// in it.
void learn(TeamInfo& team, ItemType craft) {
    team.AddCraftAvailable(craft);
    const auto* const recipes = Data::CraftTable();
    const CraftData* const recipe = recipes ? recipes->Get(craft) : nullptr;
    if (recipe) LocalSavedNotifier::recipes.AddNew(recipe->notifierId);
}

// Every kind of support goes on to expand; only a larger inventory is also announced with a toast.
void support(TeamTable& team, const SystemSupport& support) {
    if (support.curType == SystemSupport::SupportType::ExpandInventory) {
        Toast::ShowMsg(Toast::KeyWithParam("inventory.expanded", {support.supportValueInt}));
    }
    expand(team, support);
}

} // namespace

const RewardInfo* Session::applyReward(const RewardInfo* reward, const RewardDisplay& display) {
    if (!reward || !teamInfo) return reward;
    // Logout empties the teamInfo member, so the steps below use this copy, which keeps the object
    // alive. It is declared before powerUp and therefore also outlives it at the return.
    const std::shared_ptr<TeamInfo> team = teamInfo;            // whoever hears of it may log out
    const BattlePowerUpHelper powerUp(!reward->exp->isLevelUp); // nothing else makes stronger by itself

    // Must be settled before the reward is applied, since afterwards the temporary inventory may
    // already hold the new things. The player is told only when it was empty until now.
    const bool isFirstToExpire = team->tempInventory.belongs.empty() && willExpire(*reward);
    const auto [level, exp] = std::pair(team->team.level, team->team.exp);
    team->applyReward(reward);
    // Experience must not fall through a reward. If the character had 5200 and the reward leaves
    // 5000, the 5200 and the level that went with it are both put back; an equal or higher value
    // stays.
    if (team->team.exp < exp) { // news of a quest that ended with it came first, and had more
        team->team.level = level;
        team->team.exp = exp;
    }
    if (isFirstToExpire) heroNews.expiringThing();
    RewardNews(*reward, display, *team).tell();
    if (reward->exp->isLevelUp) AdModuleMgr::eventLevelAchieved(team->level());

    openContents(*reward->contentOpen);
    for (const SystemSupport& each : reward->systemSupports) support(team->team, each);
    for (const ItemType craft : reward->craftRecipes) learn(*team, craft);
    // Listeners run after the contents, expansions and recipes, so they find the character with
    // the whole reward.
    onApplyReward(*reward);
    WindowManager::Invalidate(); // it may be what an open one waits for
    return reward;
}

void Session::openContents(const ContentOpen& contentOpen) {
    EventDataManager* const events = EventDataManager::Instance;
    if (!events || contentOpen.eventSchemas.empty()) return;
    for (const auto& schema : contentOpen.eventSchemas) {
        // Null schemas and events the manager does not know are skipped, and the rest are still
        // handled. The event's own restriction decides whether the progress goes to the account or
        // to the character.
        const auto event = schema ? events->getEventData(schema->eventId()) : nullptr;
        if (event) UpdateEventDataSchema(event->restrictType, schema);
    }
    // Both follow the loop, so they run once for the reward and see all the updated progress.
    events->checkStarterPackAble();
    EventDataManager::changed();
}

} // namespace game
