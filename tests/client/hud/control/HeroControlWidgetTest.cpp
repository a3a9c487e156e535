/*
 * Plays a hero in a field and uses the controls on his screen: movement by keys and stick, pet,
 * mount, fighting other players, automatic fighting and gathering, and the help for a dead hero.
 * Client and server each hold their own data of the team, so a test writes to both where they must
 * agree, or to the server alone and waits until the client follows. The limits given to until()
 * are in seconds, while frames() counts 30 to the second.
 */
#include "client/hud/control/HeroControlWidget.h"

#include <cmath>

#include "client/battle/view/Combatant.h"
#include "client/battle/view/PetProxy.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/hud/control/areas/AutoBattleWindow.h"
#include "client/hud/control/areas/AutoCollectWindow.h"
#include "client/hud/tutorials/BeginnerTutorialPopUp.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/widgets/marks/ChaoMarkWidget.h"
#include "core/time/TimeUtil.h"
#include "data/states/MonsterStateType.h"
#include "engine/device/Input.h"
#include "engine/ui/TextInput.h"
#include "messages/battle/FighterModes.h"
#include "messages/pets/Pets.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedField.h"
#include "tests/support/client/Told.h"
#include "tests/support/steps/TapTwice.h"

namespace game {
namespace {

class HeroControlWidgetTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow", "Crusader", 10};
    HeroControlWidget& control = play.control();
    HeroControlWidgetTest() { play.keepPeace(); }

    // He may ride it at once.
    void bringPony() {
        // A failed ASSERT leaves this helper alone, and the test that called it goes on without a
        // pony.
        ASSERT_TRUE(play.client.until([&] { return control.peaceMode->active(); }, 60));
        for (TeamInfo* const team : bothSides(play.player)) {
            // Both sides get a schema of their own, so a later change has to be made to each of
            // them.
            team->addVehicle(std::make_shared<VehicleSchema>(502, team->Id(), "Pony"));
            team->team.selectedVehicleId = 502;
        }
    }
    // Counts from the start of the test, so a count that stays the same means that nothing more
    // was sent.
    template <class Message>
    std::size_t sent() const {
        return play.game.server.wire.all<Message>().size();
    }
};

// No integer holds what a server may say. The sanitizers end the client where one is made of it all the same.
TEST_F(HeroControlWidgetTest, GoesOnWithNumbersThatAreNone) {
    play.hero().setCurMp(NAN);
    play.client.frames(2);
    // A real number after it, to see that the label still follows.
    play.hero().setCurMp(0);
    play.client.frames(2);
    EXPECT_TRUE(control.tmp_mp->text.starts_with("0")) << control.tmp_mp->text;
}

// Letters and arrows. The stick counts from about two thirds of its way on.
TEST_F(HeroControlWidgetTest, KeysGoBeforeTheStick) {
    // With opposite keys held, w goes before s and a before d. Down and right together are
    // normalised to 1 / sqrt(2), about 0.7071, on both axes. The up key outweighs a stick pulled
    // down; alone, the stick counts at 0.8 and gives nothing at 0.6.
    const std::tuple<std::vector<Key>, Vector2, Vector3> cases[] = {
        {{Key::w, Key::s}, {}, {0, 0, 1}},
        {{Key::a, Key::d}, {}, {-1, 0, 0}},
        {{Key::down, Key::right}, {}, {0.70710678f, 0, -0.70710678f}},
        {{Key::up}, {0, -1}, {0, 0, 1}},
        {{}, {0, -1}, {0, 0, -1}},
        {{}, {0, 0.8f}, {0, 0, 1}},
        {{}, {0, 0.6f}, {}}};
    for (const auto& [keys, stick, towards] : cases) {
        for (const Key key : keys) Input::press(key);
        if (stick != Vector2()) play.holdStick(stick);
        play.client.frames(1);
        EXPECT_LT(Vector3::Distance(control.getPadDir().GetNormalized(), towards), 1e-3f)
            << towards.ToString();
        // Let go before the next case, which would otherwise begin with these keys held.
        for (const Key key : keys) Input::release(key);
        if (stick != Vector2()) play.releaseStick();
        play.client.frames(1);
    }
    auto* const chat = SceneObject::create("chat", play.client.canvas())->add<TextInput>();
    Pointer::select(chat->object());
    Input::press(Key::w);
    play.client.frames(1);
    EXPECT_EQ(control.getPadDir(), Vector3()) << "he writes";
    // The key is still held and no frame runs from here on, so getPadDir() has to look at the
    // focus and at open messages whenever it is called.
    Pointer::select(nullptr);
    EXPECT_NE(control.getPadDir(), Vector3());
    MessageWindow::ShowOkMsg("Hello");
    EXPECT_EQ(control.getPadDir(), Vector3()) << "he reads";
    MessageWindow::CloseWnd();
    Input::release(Key::w);
}

// The mark comes as soon as the server says so, and stays as long.
TEST_F(HeroControlWidgetTest, MarksWhoKillsPlayers) {
    TeamTable& record = play.player.theirs().team;
    for (const int32_t killed : {5, 0}) {
        record.killedPlayerCount = killed;
        // Fresh in both rounds, so the count alone decides between mark and no mark.
        record.killedPlayerTimestamp = TimeUtil::GetCurrentUSec();
        play.player.there().changed();
        EXPECT_TRUE(play.client.until([&] { return control.chao->isActive() == (killed > 0); }, 2)) << killed;
    }
}

TEST_F(HeroControlWidgetTest, CallsAPetThatIsMissing) {
    for (TeamInfo* const team : bothSides(play.player)) {
        team->addPet(std::make_shared<PetSchema>(501, team->Id(), "Fox"));
        team->team.selectedPetId = 501;
    }
    // Just under three seconds pass without a request, then the pet comes within another one. The
    // four seconds afterwards must not bring a second request, as he is there.
    play.client.frames(85);
    EXPECT_EQ(sent<NetMsg::RecallPet>(), 0u);
    EXPECT_TRUE(play.client.until([&] { return play.world().heroPet() != nullptr; }, 1));
    play.client.frames(120);
    EXPECT_EQ(sent<NetMsg::RecallPet>(), 1u);
}

// Should nobody have asked where he wants to live again.
TEST_F(HeroControlWidgetTest, HelpsADeadHeroWhomNobodyAsks) {
    play.hero().setCurHp(0);
    play.there().setCurHp(0);
    play.client.frames(120);
    // Closes the question after four seconds, as if it had never come; it has to be put again
    // without any further cause.
    play.ui().hideDeath();
    const auto isAsked = [&] { return play.ui().isDeathShown(); };
    EXPECT_TRUE(play.client.until(isAsked, 2));
    play.ui().hideDeath();
    auto& offer = play.ui().popups->beginnerTutorialPopUp;
    offer->Show(TutorialInfoType::Info_E_Strengthen, nullptr);
    EXPECT_FALSE(play.client.until(isAsked, 1)) << "first he reads what he could learn";
    offer.Close();
    EXPECT_TRUE(play.client.until(isAsked, 6));
}

TEST_F(HeroControlWidgetTest, RidesOnlyInPeace) {
    TeamInfo& mine = *play.player.team;
    // The refusals have an order: first peace, then owning a mount, then a choice that is among
    // those owned. Each step below mends one and meets the next.
    control.vehicle->OnClick();
    EXPECT_EQ(toast(), "You can mount only while you are at peace.");
    EXPECT_TRUE(play.client.until([&] { return control.peaceMode->active(); }, 60));
    control.vehicle->OnClick();
    EXPECT_EQ(toast(), "You have no mount yet.");
    for (TeamInfo* const team : {&mine, &play.player.theirs()}) {
        team->addVehicle(std::make_shared<VehicleSchema>(502, team->Id(), "Pony"));
        team->team.selectedVehicleId = 501; // it was rented, and has left him
    }
    control.vehicle->OnClick();
    EXPECT_EQ(toast(), "Choose one of your mounts first.");
    for (TeamInfo* const team : {&mine, &play.player.theirs()}) team->team.selectedVehicleId = 502;
    control.vehicle->OnClick();
    // Expected at once, without a frame in which the server could answer; getting off is given
    // three.
    EXPECT_TRUE(play.hero().isRiding());
    EXPECT_TRUE(control.vehicle->selected());
    control.vehicle->OnClick();
    play.client.frames(3);
    EXPECT_FALSE(play.hero().isRiding());
    EXPECT_FALSE(control.vehicle->selected());
}

TEST_F(HeroControlWidgetTest, ADoubleTapSwitchesOnce) {
    bringPony();
    for (const bool rides : {true, false}) {
        // Were both taps taken, the second would undo the first and he would be where he began.
        tapTwice(control.vehicle);
        EXPECT_EQ(play.hero().isRiding(), rides);
    }
}

TEST_F(HeroControlWidgetTest, SaysWhyATiredMountThrowsItsRiderOff) {
    bringPony();
    control.vehicle->OnClick();
    play.client.wait(1);
    ASSERT_TRUE(play.hero().isRiding());
    for (const TeamInfo* const team : bothSides(play.player)) {
        VehicleSchema& pony = *team->findVehicle(502);
        // 98 percent tired, so the last 2 run out within the ten seconds. Both sides get the same
        // share.
        pony.fatigue = pony.maxFatigue() * 0.98f;
    }
    EXPECT_TRUE(play.client.until([&] { return !play.hero().isRiding(); }, 10));
    play.client.frames(2);
    EXPECT_EQ(toast(), "Your mount is tired. Let it rest a little.");
}

TEST_F(HeroControlWidgetTest, AsksTheServerForWarAndPeace) {
    EXPECT_FALSE(control.tabPK->object()->activeSelf());
    play.travel("GoblinCamp");
    play.keepPeace();
    ASSERT_TRUE(control.tabPK->object()->activeSelf());
    control.tabPK->OnClick();
    EXPECT_TRUE(play.client.until([&] { return control.tabPK->selected(); }, 2));
    EXPECT_EQ(sent<NetMsg::SetPKState>(), 1u);
    // Without peace the button explains itself and sends nothing: the count stays at one.
    play.hero().removeLegacyState(MonsterStateType::Peace);
    control.tabPK->OnClick();
    EXPECT_EQ(toast(), "You can end this only while you are at peace.");
    EXPECT_EQ(sent<NetMsg::SetPKState>(), 1u);
}

TEST_F(HeroControlWidgetTest, AsksAnewWhereToFightInAnotherField) {
    const auto isOpen = [] {
        return WindowManager::isOpened<AutoBattleWindow>() || WindowManager::isOpened<AutoCollectWindow>();
    };
    for (const auto& button : {control.autoBattle, control.autoCollect}) {
        play.client.click(button);
        play.client.frames(2);
        EXPECT_TRUE(isOpen());
        // Leaving the field closes the window. He goes back afterwards, since the second button is
        // tried in the same field.
        play.travel("Village");
        EXPECT_FALSE(isOpen());
        play.travel("WolfMeadow");
    }
}

// He is on his way back to the place near which he shall stay, and arrives while the player chooses.
TEST_F(HeroControlWidgetTest, FightsOnWhenThePlayerChoosesAnew) {
    play.keepPeace();
    const auto choose = [this] {
        play.client.click(control.autoBattle);
        play.client.frames(1);
        return WindowManager::get<AutoBattleWindow>(false);
    };
    AutoBattleWindow& window = *choose();
    play.client.click(window.m_btnNear);
    play.client.click(window.m_btnConfirm);
    const auto fights = [this] { return control.autoBattle->selected(); };
    ASSERT_TRUE(fights());
    const Vector3 away = play.hero().getPos() + Vector3(0, 0, 15);
    // Moved on both sides, so that client and server agree where he is: 15 units from the place he
    // has just been told to stay near.
    for (Monster* const hero : {&play.hero(), &play.there()}) hero->setPos(away);
    ASSERT_TRUE(play.client.until([&] { return !fights(); }, 30)) << "he walks back";
    choose();
    ASSERT_TRUE(window.isActive());
    // He arrives and fights again while the window is open. Confirming after that must not be
    // taken for a switch that turns the fight off.
    ASSERT_TRUE(play.client.until(fights, 30));
    play.client.click(window.m_btnConfirm);
    EXPECT_TRUE(fights());
}

// The hero gathers only what the player has chosen, and only near that place.
TEST_F(HeroControlWidgetTest, GathersWhereThePlayerWants) {
    play.client.click(control.autoCollect);
    play.client.frames(1);
    auto& window = *WindowManager::get<AutoCollectWindow>(false);
    play.client.click(window.m_btnConfirm);
    EXPECT_TRUE(control.autoCollect->selected());
    const LobbyNpc& herbs = *play.world().npcs().findNpc("WolfMeadow.HealingHerbs");
    // When the herbs can no longer be used, he has found them without a tap on them.
    EXPECT_TRUE(play.client.until([&] { return !herbs.isOperatable(); }, 60));
    control.toggleAutoBattle();
    EXPECT_FALSE(control.autoCollect->selected()) << "one thing at a time";
    EXPECT_TRUE(control.autoBattle->selected());
}

TEST_F(HeroControlWidgetTest, GathersNothingInTheNextField) {
    play.client.click(control.autoCollect);
    play.client.frames(1);
    play.client.click(WindowManager::get<AutoCollectWindow>(false)->m_btnConfirm);
    EXPECT_TRUE(control.autoCollect->selected());
    play.travel("Village");
    EXPECT_FALSE(control.autoCollect->selected());
}

TEST_F(HeroControlWidgetTest, FindsTheNearestEnemy) {
    play.walkTo(play.nearest("Wolf")->getPos() + Vector3(-3, 0, 0));
    play.client.click(control.Btn_AutoTarget);
    EXPECT_EQ(play.hero().mainTarget(), play.nearest("Wolf")->monster());
}

} // namespace
} // namespace game
