/*
 * Plays the list of targets in a field with wolves, to which players are added by hand. The
 * fixture joins units at set distances, writes the saved options and reads the names back from the
 * rows. The list looks around when its button is pressed, when its time is up, when its options
 * change or when the target button is pressed, and only then do new units and options count. Rows
 * and the target button both lead to the hero's main target, which is compared with the list's own
 * order of enemies.
 */
#include "client/hud/targets/TargetSelectWidget.h"

#include <gmock/gmock.h>

#include "battle/monsters/MonsterGenerator.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/view/Combatant.h"
#include "client/hud/targets/TargetSelectListItem.h"
#include "client/hud/targets/TargetSelectOptionWindow.h"
#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/FriendList.h"
#include "client/net/stores/PartyManager.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "client/widgets/avatars/PhotoWidget.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/math/PlaneGeometry.h"
#include "messages/party/PartyMemberState.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/social/FriendType.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

using enum TargetSelectOption;

class TargetSelectWidgetTest : public testing::Test {
protected:
    // The two references below lead into play, so it has to be declared before them.
    PlayedField play{"WolfMeadow"};
    MainMenuWindow& bar = *play.ui().mainMenuWindow();
    TargetSelectWidget& list = *bar.targetSelect.get();

    TargetSelectWidgetTest() { play.keepPeace(); }

    // One number is both Id and teamId, so a friend, a party member or an avatar card with the id
    // 901 belongs to the unit joined as 901. The unit stands the given distance from the hero
    // along x, which settles its place in the list.
    game::Monster& join(uint64_t teamId, const char* name, float distance, uint64_t guild = 0) {
        const auto info = MonsterGenerator::generatePC(teamId, RaceType("DarkWizard"), 3, false);
        info->Id = info->teamId = teamId;
        info->teamName = name;
        info->guildId = guild;
        BattleWorld& world = play.world().world();
        const auto unit =
            world.createMonster(info, 0, play.hero().getPos() + Vector3(distance, 0, 0), 0, nullptr);
        world.addEntity(unit);
        return *unit;
    }
    // Writes every option, those not named as off, so that nothing saved by an earlier case stays
    // on.
    static void choose(const std::vector<TargetSelectOption>& shown) {
        for (const auto each : EnumUtil<TargetSelectOption>::GetValues()) {
            ClientSaveData::SetTargetSelectOption(each, std::ranges::find(shown, each) != shown.end());
        }
    }
    // Plays one frame first so that the rows show the latest list. The names keep the order of the
    // rows, so comparing them checks the sorting too.
    std::vector<std::string> names() {
        play.client.frames(1);
        std::vector<std::string> all;
        for (const auto* const row : list.grid->object()->allInTree<TargetSelectListItem>())
            all.push_back(row->monsterName->text);
        return all;
    }
};

TEST_F(TargetSelectWidgetTest, ListsWhomThePlayerWantsToSee) {
    // They join out of order but must be listed by distance: Mate 0.5, Stranger 1, Kin 1.5,
    // Brother 2. The Spectator is the nearest at 0.2 and still appears in no case, because an
    // observer is left out.
    join(901, "Stranger", 1);
    join(902, "Mate", 0.5f);
    join(903, "Kin", 1.5f);
    join(904, "Brother", 2, 7);
    join(905, "Spectator", 0.2f).teamFlag = MonsterTeamFlagType::Observer;
    auto friendly = std::make_shared<NetMsg::FriendInfo>();
    friendly->id = 903;
    friendly->type = FriendType::Friend;
    Session::instance()->friendList->Add(friendly);
    // The Stranger stands in the friend list too, but only as one who asks. So the case with
    // Friend expects Kin alone.
    auto asks = std::make_shared<NetMsg::FriendInfo>(*friendly);
    asks->id = 901;
    asks->type = FriendType::Requesting;
    Session::instance()->friendList->Add(asks);
    const auto mate = std::make_shared<NetMsg::PartyMember>();
    mate->teamId = 902;
    mate->state = std::make_shared<NetMsg::PartyMemberState>();
    mate->state->channelNumber = play.ui().ChannelNumber();
    PartyManager::instance().SetMembers(5, NetMsg::PartyType::Field, {{mate}});
    // A reference to the session's own pointer, so the memberType set in the loop below is what
    // the list finds at its next refresh.
    auto& guild = Session::instance()->guildJoinState = std::make_shared<GuildJoinStateSchema>();
    guild->guildId = 7;

    play.client.click(bar.tab_targetSelect);
    // A kind counts only together with the switch of its side. The fifth case names four kinds of
    // allies without AllOfAlly, and nobody who joined is an enemy player, so it is empty. The
    // sixth has Monster and FieldBoss without AllOfEnemy, and AllOfAlly without a kind. Under
    // Guild, Brother shares guild 7 with the player but is listed only when the player is a
    // Member, not while he is Waiting.
    const std::tuple<std::vector<TargetSelectOption>, GuildMemberType, std::vector<std::string>> cases[] = {
        {{AllOfAlly, OtherPlayer}, GuildMemberType::None, {"Mate", "Stranger", "Kin", "Brother"}},
        {{AllOfAlly, Friend}, GuildMemberType::None, {"Kin"}},
        {{AllOfAlly, Party, Guild}, GuildMemberType::Waiting, {"Mate"}},
        {{AllOfAlly, Party, Guild}, GuildMemberType::Member, {"Mate", "Brother"}},
        {{Party, Friend, Guild, OtherPlayer, AllOfEnemy, EnemyPlayer}, GuildMemberType::Member, {}},
        {{Monster, FieldBoss, AllOfAlly}, GuildMemberType::Member, {}}};
    for (const auto& [options, member, expected] : cases) {
        choose(options);
        guild->memberType = static_cast<int32_t>(member);
        play.client.click(list.Btn_Refresh);
        // The second option names the case in a failure, so a case needs at least two.
        EXPECT_EQ(names(), expected) << toText(options[1]);
    }
    choose({AllOfEnemy, Monster});
    list.Refresh();
    // With more than two listed, the indexes 0 and 1 below both have a unit. The index count() is
    // the first one past the end and gives null.
    EXPECT_GT(list.count(), 2);
    const auto distance = [&](const game::Monster* unit) {
        return MathHelper::CalcDist2D(unit->getPos(), play.hero().getPos());
    };
    EXPECT_EQ(list.GetNearestEnemy(0), play.nearest("Wolf")->monster());
    EXPECT_LE(distance(list.GetNearestEnemy(0)), distance(list.GetNearestEnemy(1)));
    EXPECT_FALSE(list.GetNearestEnemy(list.count()));
}

// Who leaves between two looks around stays in the list, and does nothing.
TEST_F(TargetSelectWidgetTest, SendsTheHeroAtAnEnemy) {
    choose({AllOfEnemy, Monster, AllOfAlly, OtherPlayer});
    // At 0.5 the Stranger is nearer than the wolves and takes row 0. Row 1 is then the nearest
    // enemy, which is index 0 for GetNearestEnemy, as that does not count allies.
    game::Monster& stranger = join(901, "Stranger", 0.5f);
    play.client.click(bar.tab_targetSelect);
    play.client.click(list.Btn_Refresh);
    play.client.frames(1);
    const auto rows = list.grid->object()->allInTree<TargetSelectListItem>();
    ASSERT_GE(rows.size(), 2u);
    play.client.click(rows[0]);
    EXPECT_FALSE(play.hero().mainTarget()) << "an ally";
    EXPECT_TRUE(!rows[0]->enemy->activeSelf() && rows[1]->enemy->activeSelf());
    play.client.click(rows[1]);
    EXPECT_EQ(play.hero().mainTarget(), list.GetNearestEnemy(0));
    EXPECT_TRUE(play.ui().heroController()->TargetedAttack);

    // The target is cleared first, or the wolf chosen above would hide what the next taps do. Both
    // units then leave the world without a refresh, so the two rows still stand for units that are
    // gone.
    play.hero().SetMainTarget(nullptr);
    play.world().world().removeEntity(stranger.getUid());
    play.world().world().removeEntity(list.GetNearestEnemy(0)->getUid());
    play.client.click(rows[0]);
    play.client.click(rows[1]);
    EXPECT_FALSE(play.hero().mainTarget());
}

TEST_F(TargetSelectWidgetTest, PlayersAreKnownByTheirPhotos) {
    // The player's own card is stored under 901 before the list looks around, so the Stranger who
    // joins with that number has a photo to show.
    const auto card = play.player.team->getAvatar();
    card->teamId = 901;
    AvatarManager::UpdateAvatar(card);
    choose({AllOfEnemy, Monster, AllOfAlly, OtherPlayer});
    join(901, "Stranger", 0.5f);
    play.client.click(bar.tab_targetSelect);
    play.client.click(list.Btn_Refresh);
    play.client.frames(1);
    const auto rows = list.grid->object()->allInTree<TargetSelectListItem>();
    ASSERT_GE(rows.size(), 2u);
    EXPECT_TRUE(rows[0]->avt->Photo->object()->active());
    EXPECT_FALSE(rows[1]->avt->object()->active()) << "a wolf";
}

TEST_F(TargetSelectWidgetTest, LooksAroundByItself) {
    choose({AllOfAlly, OtherPlayer});
    play.client.click(bar.tab_targetSelect);
    // The refresh starts the period anew, and the Stranger joins after it. Half the slider at 2.5
    // means a period of 5, so the list is still empty then. At 2.5 + 2.6 = 5.1 it has looked
    // around again and found him.
    play.client.click(list.Btn_Refresh);
    join(901, "Stranger", 1);
    play.client.wait(2.5f);
    EXPECT_NEAR(list.refreshSlider->value(), 0.5f, 0.05f);
    EXPECT_EQ(list.count(), 0);
    play.client.wait(2.6f);
    EXPECT_EQ(list.count(), 1);
    // A rate of 0 leaves no time to count, so the slider rests at 0.
    list.refreshRate = 0;
    play.client.frames(2);
    EXPECT_EQ(list.refreshSlider->value(), 0) << "always";
}

TEST_F(TargetSelectWidgetTest, ItsWindowChangesItAtOnce) {
    // All options are on, but no other player has joined, so the list holds enemies alone and
    // turning their tab off brings it to 0. The test asks for no refresh in between: the tap on
    // the tab has to save the option and renew the list.
    choose(EnumUtil<TargetSelectOption>::GetValues());
    play.client.click(bar.tab_targetSelect);
    play.client.click(list.Btn_Option);
    play.client.frames(2);
    auto& window = *WindowManager::get<TargetSelectOptionWindow>(false);
    EXPECT_TRUE(play.ui().isMainWndOpened() || bar.isActive()) << "the field stays in sight";
    EXPECT_TRUE(window.enemyTab->selected() && !window.enemyTab->shadow->activeSelf());
    EXPECT_GT(list.count(), 0);
    play.client.click(window.enemyTab);
    EXPECT_FALSE(TargetSelectWidget::CheckOption(AllOfEnemy) || window.enemyTab->selected());
    EXPECT_TRUE(window.enemyTab->shadow->activeSelf());
    EXPECT_EQ(list.count(), 0);
    play.ui().OnBackButton();
    EXPECT_FALSE(window.isActive());
}

TEST_F(TargetSelectWidgetTest, TheSecondPressTakesTheNextEnemy) {
    choose(EnumUtil<TargetSelectOption>::GetValues());
    // The first press also opens the list's tab, so the player need not have looked at the list
    // before.
    play.client.click(play.control().Btn_AutoTarget);
    EXPECT_TRUE(bar.tab_targetSelect->selected());
    EXPECT_EQ(play.hero().mainTarget(), list.GetNearestEnemy(0));
    play.client.click(play.control().Btn_AutoTarget);
    EXPECT_EQ(play.hero().mainTarget(), list.GetNearestEnemy(1));
    // The third press goes back to the nearest enemy and not on to index 2, so pressing again and
    // again swaps between the two nearest.
    play.client.click(play.control().Btn_AutoTarget);
    EXPECT_EQ(play.hero().mainTarget(), list.GetNearestEnemy(0));
}

} // namespace
} // namespace game
