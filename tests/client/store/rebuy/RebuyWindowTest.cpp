/*
 * Exchanges a mount for another of its kind of reward, and buys a store offer once more from its
 * result window. Clicks go through the client's windows to the game server, and the tests compare
 * the teams of both sides afterwards. Some tests skip the window and send the request directly, or
 * replace the server's reply, to reach cases that the window itself would not bring about.
 */
#include "client/store/rebuy/RebuyWindow.h"

#include <gmock/gmock.h>

#include "client/app/sound/SoundPlayer.h"
#include "client/skills/pets/VehicleWindow.h"
#include "client/store/rebuy/StoreRebuyWidget.h"
#include "client/store/rules/StoreHelper.h"
#include "client/ui/windows/Window.h"
#include "core/generic/EventLink.h"
#include "messages/store/RebuyItem.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "tests/support/BothSides.h"
#include "tests/support/client/PlayedCompanions.h"
#include "tests/support/steps/BuyOne.h"
#include "tests/support/steps/TapTwice.h"

namespace game {
namespace {

class Rebuy : public PlayedCompanions {
protected:
    Rebuy() {
        // Client and server keep their own copy of the team, so both need the same points.
        for (TeamInfo* each : bothSides(player)) each->setPoint(RewardType::Topaz, 100);
    }
    // Lists the types in order with a space after each, so one comparison also shows that nothing
    // else is left: "Charger " means exactly one mount.
    static std::string owned(const TeamInfo& team) {
        std::string all;
        for (const auto& each : team.vehicleList) all += each->type.get() + " ";
        return all;
    }
};

TEST_F(Rebuy, ExchangesAMountTwice) {
    const auto horse = bringVehicle("Horse", 5);
    // Opened first, so that it lies below and has to follow the exchange.
    const VehicleWindow& below = *WindowManager::open<VehicleWindow>();
    std::string heard;
    // Declared after the string it writes to, so the string outlives the link.
    const EventLink hearing(SoundPlayer::sfxWanted, [&](const std::string& sound) { heard += sound + " "; });
    RebuyWindow& window = *WindowManager::open<RebuyWindow>(false, horse);
    client.frames(2);
    EXPECT_THAT(heard, testing::HasSubstr("eff_opencard"));
    EXPECT_EQ(below.selected(), horse);
    EXPECT_EQ(window.RebuyPrice->tmp_num->text, "10");
    EXPECT_EQ(window.warning->text, "Times left: 2");
    click(window.Btn_Rebuy);
    EXPECT_EQ(owned(*player.team), "Charger ");
    EXPECT_EQ(below.selected(), player.team->vehicleList.front()) << "the other one is gone";
    client.wait(5); // it has turned over and is back
    EXPECT_EQ(window.item->tmp_txt->text, "Charger");
    EXPECT_EQ(window.RebuyPrice->tmp_num->text, "20");
    EXPECT_EQ(window.warning->text, "Times left: 1");
    click(window.Btn_Rebuy);
    client.wait(5);
    for (const TeamInfo* each : bothSides(player)) {
        EXPECT_EQ(owned(*each), "Horse ");
        // The first exchange cost 10 and the second 20, so 100 - 10 - 20 = 70.
        EXPECT_EQ(each->getPoint(RewardType::Topaz), 70);
    }
    EXPECT_FALSE(window.Btn_Rebuy->object()->active());
}

TEST_F(Rebuy, ATapForTheCardDoesNotExchangeItAgain) {
    const RebuyWindow& window = *WindowManager::open<RebuyWindow>(false, bringVehicle("Horse", 5));
    client.frames(2);
    click(window.Btn_Rebuy);
    const SceneObject& block = *window.fullScreenBlockButton->fullScreenBlockButton;
    // Stops at the first frame without the block, which is when a tap meant for the card would
    // reach the button.
    ASSERT_TRUE(client.until([&] { return !block.activeSelf(); }, 5));
    tapTwice(window.Btn_Rebuy);
    // A further exchange would have turned the Charger into something else, as in the test before.
    EXPECT_EQ(owned(*player.team), "Charger ");
}

TEST_F(Rebuy, TheServerSeesToItsPriceAndItsEnd) {
    NetMsg::RebuyItem request;
    request.type = RewardItem::Type::Vehicle;
    request.rebuySourceId = 5;
    // Nothing has been brought yet, so there is no mount 5.
    EXPECT_EQ(player.refused(request), "companion.notfound");
    bringVehicle("Pony", 5);
    EXPECT_EQ(player.refused(request), "companion.cannotexchange") << "its grade has no price";
    bringVehicle("Horse", 6)->SetRebought();
    request.rebuySourceId = 6;
    // Marked on the server's copy too, since that is the one the request is judged by.
    player.theirs().findVehicle(6)->SetRebought();
    EXPECT_EQ(player.refused(request), "companion.cannotexchange") << "it came in exchange before";
    bringVehicle("Horse", 7);
    request.rebuySourceId = 7;
    // One less than the price of 10. The client's copy keeps its 100, so the refusal comes from
    // the server's count.
    player.theirs().setPoint(RewardType::Topaz, 9);
    EXPECT_EQ(player.refused(request), "companion.cannotexchange") << "he cannot pay";
}

TEST_F(Rebuy, ALostRewardClosesTheWindow) {
    auto* const window = WindowManager::open<RebuyWindow>(false, bringVehicle("Horse", 5));
    // Answers in the server's place with the right type and id but no reward.
    game.server.wire.answer<NetMsg::RebuyItem>([](const NetMsg::RebuyItem& ask) {
        const auto reply = std::make_shared<NetMsg::RebuyItem::Result>(&ask);
        reply->type = ask.type;
        reply->rebuySourceId = ask.rebuySourceId;
        return reply;
    });
    click(window->Btn_Rebuy);
    EXPECT_FALSE(window->isActive());
    // The old mount is gone from the client even though nothing came for it.
    EXPECT_EQ(owned(*player.team), "");
}

TEST_F(Rebuy, SellsTheSameOnceMore) {
    for (TeamInfo* each : bothSides(player)) each->team.gold = 10'000;
    ask(WindowManager::instance(), buyOne("TravelOffer"),
        [](const NetMsg::BuyItem::Result& reply) { StoreHelper::onBuyResult(reply); });
    // The result window opens some time after the reply, and its bottom panel later still, so wait
    // for both before taking the widget.
    auto* const widget = [&] {
        client.soon([] { return WindowManager::isOpened<StoreResultWindow>(); });
        auto* const result = WindowManager::get<StoreResultWindow>(false);
        client.until([=] { return result->bottomPanelObj->activeSelf(); }, 20);
        return dynamic_cast<StoreRebuyWidget*>(result->rebuyPanel.get());
    }();
    // The cast gives null if the panel holds another kind of widget.
    ASSERT_TRUE(widget);
    EXPECT_EQ(player.theirs().team.gold, 9700);
    click(widget->Btn_Confirm);
    // Both purchases cost 300: 10,000, then 9700, then 9400.
    EXPECT_EQ(player.theirs().team.gold, 9400);
}

} // namespace
} // namespace game
