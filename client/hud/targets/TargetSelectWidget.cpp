/*
 * Gathers the units around the hero from the world, filters them by the player's options and
 * offers them, sorted by distance, to a grid of rows. onFrame calls Refresh when the interval is
 * over. Refresh stores hero, guild and options first, since CheckFilter judges by these stored
 * values, and then fills filtered_. The grid reads that list through count and Set, and
 * GetNearestEnemy searches it for an enemy. Between two refreshes the list keeps its order, while
 * its links may come to nothing.
 */
#include "client/hud/targets/TargetSelectWidget.h"

#include <algorithm>

#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/hud/targets/TargetSelectListItem.h"
#include "client/hud/targets/TargetSelectOptionWindow.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/net/stores/DataStore.h"
#include "client/net/stores/FamilyList.h"
#include "client/net/stores/FriendList.h"
#include "client/net/stores/PartyManager.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/WindowManager.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/generic/EnumUtil.h"
#include "core/math/PlaneGeometry.h"
#include "core/time/GameTime.h"
#include "engine/templates/Authored.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/social/FriendType.h"
#include "records/units/MonsterType.h"

namespace game {

AUTHORED(TargetSelectWidget, WidgetBase, rows<TargetSelectListItem>(grid), Btn_Refresh, Btn_Option,
         refreshSlider, refreshRate)

void TargetSelectWidget::onCreate() {
    grid->SetData(this, true);
    GUIHelper::AddButtonHandler(Btn_Refresh, [this] { Refresh(); });
    GUIHelper::AddButtonHandler(Btn_Option, [] { WindowManager::open<TargetSelectOptionWindow>(); });
}

void TargetSelectWidget::onFrame() {
    // With a rate of 5 seconds, 2 seconds passed put the slider at 0.4. When Refresh finds no
    // world or hero it leaves the last tick alone, so the next frame tries again.
    const double interval = static_cast<double>(refreshRate) * GameTime::TicksPerSec;
    const auto passed = static_cast<double>(GameTime::GetGameTick() - lastRefreshTick_);
    const bool isDue = passed >= interval;
    if (isDue) Refresh();
    refreshSlider->setQuietly(isDue ? 0 : static_cast<float>(std::max(passed / interval, 0.0)));
    WidgetBase::onFrame();
}

// --- Who is in the list ---

void TargetSelectWidget::Refresh() {
    const WorldProxy* const world = WorldProxy::instance();
    Monster* const hero = CurrentBattle::hero();
    if (!world || !hero) return;
    hero_ = hero;
    lastRefreshTick_ = GameTime::GetGameTick();
    const GuildJoinStateSchema* const guild = Session::instance()->guildJoinState.get();
    guildId_ = GuildJoinStateSchema::hasJoinedGuild(guild, GuildMemberType::Member) ? guild->guildId : 0;
    // The enum's values serve as indexes, so the array in the header must have room for the
    // highest one.
    for (const Option each : EnumUtil<Option>::GetValues())
        options_[static_cast<std::size_t>(each)] = CheckOption(each);

    std::vector<std::pair<float, Monster*>> found;
    for (const auto& [uid, view] : world->combatants()) {
        Monster* const monster = view ? view->monster() : nullptr;
        if (monster && CheckFilter(*monster))
            found.emplace_back(MathHelper::CalcDist2D(hero->getPos(), monster->getPos()), monster);
    }
    // The distance alone is compared, so units equally far away keep the order in which the world
    // lists them.
    std::ranges::stable_sort(found, {}, &std::pair<float, Monster*>::first);
    filtered_.clear();
    for (const auto& [distance, monster] : found) filtered_.emplace_back(monster);
    grid->Refresh(true);
}

bool TargetSelectWidget::CheckFilter(Monster& monster) const {
    const Monster* const hero = hero_;
    if (!hero || &monster == hero || monster.IsDead()) return false;
    if (!monster.isPlayer()) {
        // A boss answers to FieldBoss and not to Monster; both also need AllOfEnemy.
        const bool isWanted = monster.boss()
                                  ? isOn(Option::FieldBoss)
                                  : monster.monsterType() == MonsterType::Monster && isOn(Option::Monster);
        return isWanted && isOn(Option::AllOfEnemy);
    }
    if (monster.teamFlag == MonsterTeamFlagType::Observer) return false; // nobody sees or hits him
    const bool isEnemy = hero->isEnemy(&monster);
    // The two sides are not exclusive: a friend who is an enemy at the moment still shows through
    // Friend, even with EnemyPlayer off.
    return (isOn(Option::AllOfAlly) && isAllyToSee(monster, isEnemy)) ||
           (isOn(Option::AllOfEnemy) && isOn(Option::EnemyPlayer) && isEnemy);
}

bool TargetSelectWidget::isAllyToSee(const Monster& player, bool isEnemy) const {
    const Session& session = *Session::instance();
    const uint64_t id = player.getUid();
    const uint64_t guild = player.getGuildId();
    // One match is enough, so a guild mate who is no enemy shows through OtherPlayer even with
    // Guild off. The test for a guildId_ of 0 keeps a hero without a guild from matching players
    // whose id is 0 too.
    return (isOn(Option::OtherPlayer) && !isEnemy) ||
           (isOn(Option::Family) && session.familyList->IsFamily(id)) ||
           (isOn(Option::Friend) && session.friendList->IsFriend(id) == FriendType::Friend) ||
           (isOn(Option::Guild) && guildId_ != 0 && guild == guildId_) ||
           (isOn(Option::UnionGuild) && guildId_ != 0 && DataStore::instance().IsUnion(guild)) ||
           (isOn(Option::Party) && PartyManager::isMember(id));
}

Monster* TargetSelectWidget::GetNearestEnemy(int32_t nearby) const {
    const Monster* const hero = CurrentBattle::hero();
    if (!hero || hero->IsDead()) return nullptr;
    for (Monster* const each : filtered_) {
        // The order of the conditions makes the count fall for enemies alone. With nearby at 1 and
        // the list friend, wolf, bear, the wolf takes it to 0 and the bear is returned. A number
        // that is negative or too high gives null.
        if (each && hero->isEnemy(each) && nearby-- == 0) return each;
    }
    return nullptr;
}

void TargetSelectWidget::Set(int32_t idx, SceneObject& obj, bool) {
    // A unit gone since the last refresh has its row hidden here, and the rows behind it do not
    // move up.
    const bool isThere = idx >= 0 && idx < count() && hero_ && filtered_[idx];
    obj.setActive(isThere);
    if (isThere) obj.get<TargetSelectListItem>()->Set(*hero_, *filtered_[idx]);
}

} // namespace game
