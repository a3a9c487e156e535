// The line goes when the server has done what a window asked for, and before it says so. The player is back
// soon, and sees what he has.
#include <gmock/gmock.h>

#include <algorithm>
#include <array>

#include "client/app/options/ExitConfirmWindow.h"
#include "client/collections/sets/CollectionAutoCompleteWidget.h"
#include "client/collections/sets/CollectionImprintWidget.h"
#include "client/collections/sets/CollectionWindow.h"
#include "client/events/boardgame/ZozeZizaraEventWindow.h"
#include "client/events/bringback/BringBackConfirmWindow.h"
#include "client/events/bringback/BringBackWindow.h"
#include "client/events/cards/RandomPickWindow.h"
#include "client/events/hands/RSPWindow.h"
#include "client/guild/donation/GuildDonateWidget.h"
#include "client/guild/dungeons/GuildRaidsWidget.h"
#include "client/guild/history/GuildHistoryWidget.h"
#include "client/guild/home/GuildBasicWidget.h"
#include "client/guild/list/GuildCreateWidget.h"
#include "client/guild/manage/GuildManageTaxWidget.h"
#include "client/guild/manage/GuildManagerWindow.h"
#include "client/guild/marks/GuildMarkChangeWidget.h"
#include "client/guild/window/GuildInfoWindow.h"
#include "client/guild/window/GuildWindow.h"
#include "client/hud/MainUI.h"
#include "client/hud/popups/travel/DungeonRoomInvitePopUp.h"
#include "client/inventory/bag/CharacterInfoWindow.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/bag/InventoryWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/inventory/selling/SellWidget.h"
#include "client/inventory/storage/StorageWindow.h"
#include "client/login/ReconnectWindow.h"
#include "client/modes/dungeons/ExpDungeonWindow.h"
#include "client/modes/matches/CompetitionManager.h"
#include "client/net/login/LoginModule.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/net/stores/DataStore.h"
#include "client/news/events/EventGameManager.h"
#include "client/skills/pets/PetLevelUpWidget.h"
#include "client/skills/pets/PetWindow.h"
#include "client/social/cards/RegisterLicenseSteps.h"
#include "client/social/cards/RegisterLicenseWindow.h"
#include "client/social/family/ProposeRequestWindow.h"
#include "client/social/mail/MailWriteMsgWindow.h"
#include "client/store/confirm/StoreConfirmWindow.h"
#include "client/store/confirm/StoreGiftWidget.h"
#include "client/store/market/ExchangeMyStatusWindow.h"
#include "client/store/market/ExchangeSearchWindow.h"
#include "client/store/market/ExchangeWindow.h"
#include "client/store/rebuy/RebuyWindow.h"
#include "client/store/window/StoreWindow.h"
#include "client/ui/lock/CustomRaycaster.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/combining/ItemCombineWindow.h"
#include "client/upgrade/craft/ItemCraftWindow.h"
#include "client/upgrade/extraction/ExtractWindow.h"
#include "client/widgets/marks/GuildMarkWidget.h"
#include "core/time/TimeUtil.h"
#include "data/collections/CollectionTable.h"
#include "data/craft/CraftTable.h"
#include "data/field/FieldData.h"
#include "data/items/ItemData.h"
#include "data/items/ItemTable.h"
#include "data/store/StoreTable.h"
#include "messages/achievements/Collections.h"
#include "messages/character/Profile.h"
#include "messages/chat/SendMail.h"
#include "messages/eventgames/BoardGame.h"
#include "messages/eventgames/RandomPick.h"
#include "messages/events/BringBack.h"
#include "messages/exchange/ExchangeOffers.h"
#include "messages/exchange/ExchangeSearch.h"
#include "messages/family/FamilyProposals.h"
#include "messages/guild/GuildManagement.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/guildlife/GuildFunds.h"
#include "messages/inventory/Equipment.h"
#include "messages/inventory/SellItems.h"
#include "messages/inventory/Warehouse.h"
#include "messages/pets/Pets.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/store/BuyItem.h"
#include "messages/store/RebuyItem.h"
#include "messages/tickets/Tickets.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/team/SimpleTeamInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/NewCharacter.h"
#include "server/subjects/LostThings.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/store/Market.h"
#include "state/bag/Storing.h"
#include "state/events/HandGameProgress.h"
#include "tests/support/PressKey.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/Told.h"
#include "tests/support/login/PlayedScenes.h"
#include "tests/support/steps/TapTwice.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::StartsWith;

// The character exists twice in these tests, once for the client and once for the server. A test
// puts the same things into both, presses a button, cuts the line between request and answer, and
// then looks at what the client shows once he is back. It may also change the server's copy alone,
// to see whether the client catches up.
class LostAnswers : public PlayedScenes {
protected:
    LostAnswers() : PlayedScenes(12) {
        // Both copies start with the same amounts, and the tests measure against them: less than
        // 1'000'000 gold means that a price was taken.
        for (TeamInfo* const each : both()) {
            each->quest.quests.clear(); // the story of newcomers begins by itself
            each->team.gold = 1'000'000;
            each->addCrystal({Platform::Character, {}, 10'000});
            each->setPoint(RewardType::Topaz, 100);
        }
    }
    // Looks him up anew at each call, by the team that the session has now. The server has to know
    // him at that moment, as the result is dereferenced without a check.
    Player& there() { return *client.game.server.findPlayer(Session::teamId()); }
    std::array<TeamInfo*, 2> both() { return {&mine(), there().team.get()}; }

    // Makes him a member on the server and gives the client five frames to hear of it. The filter
    // is added before tellMembership sends, so that the store gets the news. What comes back is
    // the server's own guild, which tests can change without the client knowing. Guild 1 must
    // exist.
    Guild& enterGuild(GuildMemberType rank) {
        GameServer& server = client.game.server;
        client.login().gameClient->addReceiveFilter(&DataStore::init());
        Guild& guild = *guilds.of(server).find(1);
        GuildLife::enter(server, guild, *there().team, rank);
        GuildLife::tellMembership(server, Session::teamId());
        client.frames(5);
        return guild;
    }

    // Presses the control and returns as soon as the server has got the Message, with the answer
    // still held back. The list is emptied first, so that no earlier message ends the wait. At 30
    // frames a second, a lag of 1000 lasts some 33 seconds. A failed ASSERT leaves just this
    // helper, and the test runs on.
    template <class Message>
    void send(Component* control) {
        LoopbackServer& server = client.game.server.wire;
        server.lag = 1000;
        server.received.clear();
        tap(control);
        ASSERT_TRUE(client.soon([&] { return !server.all<Message>().empty(); }));
    }
    template <class Message>
    void lose(Component* control) {
        send<Message>(control);
        comeBack();
    }
    // The line is cut while the lag still holds the answer, for without the lag it could slip
    // through. Only then is the lag taken away, so that his way back is not slowed down.
    void comeBack() {
        LoopbackServer& server = client.game.server.wire;
        server.hangUp();
        server.lag = 0;
        // Waits for the window to come, and then for it to go. Without the first wait the second
        // could be over at once, before the break was even noticed.
        ASSERT_TRUE(client.soon([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }));
        ASSERT_TRUE(client.soon([] { return !Scenes::find<ReconnectWindow>(true); }) && plays());
        // Leaves a second for what follows the return, such as the toast and the refreshed
        // windows. A lock from the lost request must be gone by then, or he could press nothing.
        client.wait(1);
        EXPECT_FALSE(CustomRaycaster::IsLocked());
    }
    // As when his phone has no signal: nothing breaks, and the game takes half a minute to notice. A server
    // that stands still may be silent for some seconds more.
    void loseInSilence(Component* control, float secondsMore = 0) {
        // A lag of 100'000 frames is close to an hour, far beyond the 60 seconds of the wait
        // below. Unlike send, this does not check that the request has arrived.
        LoopbackServer& server = client.game.server.wire;
        server.lag = 100'000;
        tap(control);
        ASSERT_TRUE(client.until([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }, 60));
        // With 8 seconds more, for example, the lag is 240 frames while he tries to come back, and
        // it drops to 0 when those seconds are over. With 0 there is no lag from here on.
        server.lag = static_cast<uint64_t>(secondsMore * 30); // frames
        client.wait(secondsMore);
        server.lag = 0;
        ASSERT_TRUE(client.until([] { return !Scenes::find<ReconnectWindow>(true); }, 30) && plays());
        client.wait(1);
    }
    template <class Message>
    void loseAtYes() {
        // For buttons that first ask whether he is sure. The question gets two frames to open, and
        // it is its yes that sends the Message.
        client.frames(2);
        ASSERT_TRUE(MessageWindow::isMessageWindowActive());
        lose<Message>(MessageWindow::GetMessageWindow()->Btn_Yes);
    }
    // Gives him a stack of 100, and puts some of them among what he is about to sell.
    SellWidget& putIntoCart(int32_t type, int32_t count) {
        for (TeamInfo* const each : both()) each->inventory.addMaterial(type, 100);
        InventoryWidget& bag = *WindowManager::open<CharacterWindow>()->inventory;
        client.frames(3);
        bag.OnSell();
        bag.sellWidget->addMaterial(mine().inventory.findMaterial(type), count);
        client.frames(3);
        return *bag.sellWidget;
    }
    // A grid may hold cells that are switched off, so the size of Objs() would not tell how many
    // he sees.
    static auto countShown(const SmartGrid& grid) {
        return std::ranges::count_if(grid.Objs(), [](const SceneObject* each) { return each->active(); });
    }
};

// The exchange was made on the server, so the pet is gone from the client's list after the return.
// A window left open would offer to exchange what he no longer has.
TEST_F(LostAnswers, OfAPetsExchangeCloseItsWindow) {
    for (TeamInfo* const each : both()) each->addVehicle(std::make_shared<VehicleSchema>(5, 0, "Horse"));
    const auto& window = *WindowManager::open<RebuyWindow>(false, mine().findVehicle(5));
    client.frames(3);
    lose<RebuyItem>(window.Btn_Rebuy);
    EXPECT_FALSE(mine().findVehicle(5));
    EXPECT_FALSE(window.isActive());
    EXPECT_EQ(toast(), "The line broke before an answer came. See what became of it before you go on.");
}

// A battle that is lost weighs more than what he has pressed there.
TEST_F(LostAnswers, HideNothingElseThatHeReadsWhenHeIsBack) {
    // The journey begins on the server. The client has to arrive and play there before the press,
    // or no battle would be lost with the line.
    there().goTo("OldCastle");
    there().pushWaiting();
    ASSERT_TRUE(client.soon([] { return CurrentBattle::getFieldId() == "OldCastle"; }) && plays());
    for (TeamInfo* const each : both()) each->addVehicle(std::make_shared<VehicleSchema>(5, 0, "Horse"));
    const auto& window = *WindowManager::open<RebuyWindow>(false, mine().findVehicle(5));
    client.frames(3);
    lose<RebuyItem>(window.Btn_Rebuy);
    // Two messages are due here, the one about the unanswered press and this one. The toast has to
    // end up with the battle.
    EXPECT_EQ(toast(), "You lost the connection, and your place in the battle.");
}

// One more press would make as many again.
TEST_F(LostAnswers, OfTheCraftWindowLeaveNoCount) {
    for (TeamInfo* const each : both()) {
        for (const char* const what : {"IronOre", "OakWood", "WolfPelt"})
            each->inventory.addMaterial(itemNumber(what), 50);
    }
    const CraftData* const recipe = Data::CraftTable()->Get(itemType("WornSword_C"));
    const auto& window = *WindowManager::open<ItemCraftWindow>(false, recipe);
    client.frames(3);
    window.countSlider->setValue(3);
    client.frames(3);
    // Shows that the window allows 3 at all. Had the slider stayed at 1, the check for 1 at the
    // end would prove nothing.
    ASSERT_EQ(window.countSlider->value(), 3);
    lose<CraftItem>(window.Btn_Craft);
    EXPECT_LT(mine().inventory.countMaterial(itemNumber("IronOre")), 50);
    EXPECT_EQ(window.countSlider->value(), 1);
}

// If the window did not close, the player could press its button once more.
TEST_F(LostAnswers, OfTheStoreDoNotLeadHimToBuyTwice) {
    const StoreData* const entry = Data::LoadedTable<StoreTable>().Get("HealingPotions");
    StoreConfirmWindow::Show(*entry, WindowManager::open<StoreWindow>());
    client.frames(3);
    const auto& question = *WindowManager::get<StoreConfirmWindow>(false);
    lose<BuyItem>(question.Btn_Confirm);
    // Exactly one price is gone, so the return has not sent the purchase a second time.
    EXPECT_EQ(mine().team.gold, 1'000'000 - entry->priceInfo.price);
    EXPECT_FALSE(question.isActive());
    EXPECT_EQ(toast(), "The store did not answer. See what you have before you buy again.");
}

// He would look for it in his bag, and pay for a second one.
TEST_F(LostAnswers, OfTheStoreTellHowToSeeWhetherAPresentWasSent) {
    // Mira exists just in the server's accounts. The search for her name goes over the line and
    // back, hence the second of waiting before the present is confirmed.
    const auto account = client.game.server.accounts.get(77);
    account->teams = {createCharacter("Mira", RaceType("DarkWizard"), 9)};
    StoreGiftWidget::Show(*Data::LoadedTable<StoreTable>().Get("GiftPotions"), 0, 1);
    client.frames(3);
    const auto& window = *WindowManager::get<StoreGiftWidget>(false);
    window.inputName->setText("Mira");
    client.click(window.Btn_Find);
    client.wait(1);
    lose<BuyItem>(window.Btn_Confirm);
    // A present does not turn up in his own bag. The missing gold is the trace that he can find,
    // and the toast points him to it.
    EXPECT_LT(mine().team.gold, 1'000'000);
    EXPECT_EQ(toast(), "The store did not answer. If it has taken the price, your present is on its way.");
}

// The window is gone with his Yes: he would wait for the answer to a question that nobody has heard.
TEST_F(LostAnswers, ToAProposalTellHowToSeeWhetherItWasMade) {
    const auto account = client.game.server.accounts.get(77);
    account->teams = {createCharacter("Mira", RaceType("DarkWizard"), 12)};
    const int32_t ring = itemNumber("Wedding_Ring01");
    for (TeamInfo* const each : both()) each->inventory.addMaterial(ring, 1);
    auto& window = *WindowManager::open<ProposeRequestWindow>();
    window.Set(account->teams[0]->Id(), "Mira");
    client.frames(3);
    client.click(window.grid->getFirst()->get<ItemIconWidget>());
    client.frames(3);
    client.click(window.sellBtn);
    client.frames(3);
    for (const auto& note : window.confirmProposeWidget->lines) client.click(note);
    lose<FamilyProposeRequest>(window.confirmProposeWidget->btn_yes);
    // The ring goes with the proposal, so its absence tells that the server has got the request.
    // The toast names both the ring and the receiver, as he can no longer read them in the window.
    EXPECT_FALSE(mine().inventory.hasMaterial(ring, 1));
    EXPECT_EQ(toast(), "There was no answer. If the ring is gone, Mira has your proposal.");
}

// He would take out once more what is in his bag, or send what his other character has.
TEST_F(LostAnswers, OfTheWarehouseCloseWhatHasGone) {
    const auto sister = createCharacter("Mira", RaceType("DarkWizard"), 40);
    sister->team.created = 1; // he comes back as who was there last
    there().account->teams.push_back(sister);
    LoginModule::Instance->teamList()->teamlist.push_back(SimpleTeamInfo::create(sister->team, {}));
    // Put in on the server alone, as the client loads the warehouse for itself.
    for (const uint64_t id : {801, 802}) there().team->warehouse.addItem(makeItem("WornBow_A", id));
    for (TeamInfo* const each : both()) each->inventory.addMaterial(Storing::wrappingPaper, 1);
    StorageWindow& window = *WindowManager::open<StorageWindow>();
    // Serves both halves of the test. After the first loss the warehouse may have to be loaded
    // again, and until then there could be nothing to show.
    const auto show = [&](uint64_t id) -> StorageItemDetailWindow& {
        EXPECT_TRUE(client.soon(StorageWidget::IsWarehouseLoaded));
        window.showDetail(mine().findWarehouseItem(id), true);
        client.frames(3);
        return *window.detailWindowPivot->getInTree<StorageItemDetailWindow>();
    };
    const auto& details = show(801);
    lose<WarehouseItem>(details.Btn_TransferItem);
    EXPECT_TRUE(mine().findItem(801));
    EXPECT_FALSE(details.isActive());

    client.click(show(802).Btn_SendItemToOther);
    client.frames(3);
    lose<WarehouseSendItem>(window.sendSealedItemWidget->Btn_Send);
    EXPECT_TRUE(window.isActive() && !mine().findWarehouseItem(802));
    EXPECT_FALSE(window.sendSealedItemWidget->isActive());
}

// Who says yes to a friend still comes. This one has no room any more.
TEST_F(LostAnswers, ToAnInvitationAreAskedForAgain) {
    MainUI& ui = *MainUI::instance;
    ui.showDungeonRoomInvite("OldMine", 7, 0, {});
    client.frames(15);
    // The answer to this press goes with the line. If he still reads a refusal afterwards, the
    // client must have asked again by itself, and that second answer may come later than comeBack
    // returns.
    lose<DungeonQueue_Enqueue>(ui.popups->dungeonRoomInvite->Btn_Accept);
    EXPECT_TRUE(client.soon([] { return toast() == "No room is open to you there now."; })) << toast();

    addModules<CompetitionManager>();
    // He is in the game already when the module is added, so it is told of his login by hand.
    CompetitionManager::Instance->OnLogIn(mine());
    // No control is tapped here, so send is of no use. The lag has to be set before the request
    // goes out, or the answer could arrive.
    client.game.server.wire.lag = 1000;
    CompetitionManager::Instance->JoinCompetition(7, "");
    client.frames(3);
    comeBack();
    EXPECT_TRUE(client.soon([] { return toast() == "That room is gone."; })) << toast();
}

// Goes through the steps of the card, taking what each one selects by itself, up to check, whose
// button sends the request. The loop has no other end, so OnNext has to move on each time.
TEST_F(LostAnswers, OfHisCardCloseItsWindow) {
    auto& window = *WindowManager::open<RegisterLicenseWindow>();
    client.frames(3);
    while (window.GetCurrentStep() != window.check) {
        window.GetCurrentStep()->AutoSelect();
        window.OnNext();
        client.frames(2);
    }
    lose<RegisterLicense>(window.check->Btn_Confirm);
    EXPECT_FALSE(mine().team.license.empty() || window.isActive());
}

// The window would go on showing the character as he was before, whatever he does.
TEST_F(LostAnswers, AreSeenOnHisCard) {
    auto& window = *WindowManager::open<CharacterInfoWindow>();
    client.frames(3);
    client.click(window.Tab_License);
    // Changed on the server alone, and nothing is pressed. The text can reach the open window just
    // by way of the return.
    there().team->team.license = "VC-7";
    comeBack();
    EXPECT_EQ(window.license->tmp_uniqueId->text, "VC-7");
}

// He would be asked for the name once more, and then hear that he has a guild.
TEST_F(LostAnswers, OfHisNewGuildLeadThere) {
    // enterGuild would add this filter, but he must be without a guild here. It has to be in place
    // before the guild is founded.
    client.login().gameClient->addReceiveFilter(&DataStore::init());
    GuildWindow& window = *GuildWindow::open();
    client.frames(10);
    window.showCreate();
    client.frames(3);
    window.create->tmp_guildName->setText("Brave");
    lose<GuildCreate>(window.create->Btn_Create);
    // The guild was founded, so the window has to change from the form to the guild's page, though
    // no answer told it to.
    EXPECT_FALSE(window.create->isActive());
    EXPECT_TRUE(window.info->isActive());
}

TEST_F(LostAnswers, OfAMarkDoNotLeadHimToPayTwice) {
    enterGuild(GuildMemberType::Master);
    const auto& marks = *WindowManager::open<GuildMarkChangeWidget>();
    client.frames(3);
    client.click(marks.guildMarkGrid->Objs().at(4)->get<GuildMarkWidget>());
    client.frames(3);
    client.click(marks.Btn_Confirm);
    loseAtYes<GuildChangeMark>();
    EXPECT_LT(mine().team.gold, 1'000'000);
    EXPECT_FALSE(marks.isActive());
}

// The answer may come before his second yes.
TEST_F(LostAnswers, ThatAreLateDoNotLeadHimToBuyAnEntryTwice) {
    const auto& window = *WindowManager::open<ExpDungeonWindow>();
    client.frames(3);
    client.click(window.Btn_ResetTickets);
    client.frames(2);
    // The line stays whole in this test, and the answer is just late. It is held for some 33
    // seconds, so after 5.5 it is still on its way, and pressing again must not open the question.
    send<AddPaidTickets>(MessageWindow::GetMessageWindow()->Btn_Yes);
    client.wait(5.5f);
    client.click(window.Btn_ResetTickets);
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());
    client.game.server.wire.lag = 0;
}

// He taps again and again, and cannot see yet that he has what he wanted.
TEST_F(LostAnswers, ThatAreLateAreNoReasonToBuyTwice) {
    const StoreData* const entry = Data::LoadedTable<StoreTable>().Get("HealingPotions");
    StoreConfirmWindow::Show(*entry, WindowManager::open<StoreWindow>());
    client.frames(3);
    const auto& question = *WindowManager::get<StoreConfirmWindow>(false);
    // send empties the server's list, so the counts below begin with this purchase: 1 as long as
    // he waits for it, and 2 when he presses once more on purpose.
    send<BuyItem>(question.Btn_Confirm);
    LoopbackServer& server = client.game.server.wire;
    client.wait(6);
    tap(question.Btn_Confirm);
    EXPECT_EQ(toast(), "The last answer is still on its way.");
    server.lag = 0;
    ASSERT_TRUE(client.soon([] { return mine().team.gold < 1'000'000; }));
    // Five taps within about half a second of the answer still belong to the old purchase. They
    // must send nothing, so the count stays at 1.
    for (int i = 0; i < 5; ++i) {
        tap(question.Btn_Confirm);
        client.wait(0.1f);
    }
    EXPECT_EQ(server.all<BuyItem>().size(), 1u);
    client.wait(1);
    tap(question.Btn_Confirm);
    EXPECT_EQ(server.all<BuyItem>().size(), 2u) << "he wants more";
}

// By the enter key he would buy twice, and would not read that the line broke.
TEST_F(LostAnswers, AreTheSameToWhoPressesKeys) {
    const StoreData* const entry = Data::LoadedTable<StoreTable>().Get("HealingPotions");
    StoreConfirmWindow::Show(*entry, WindowManager::open<StoreWindow>());
    client.wait(1);
    LoopbackServer& server = client.game.server.wire;
    // Does by hand what send does, as there is a key to press and no control to tap. The list
    // needs no emptying, for this test has bought nothing yet.
    server.lag = 1000;
    pressKey(Key::enter);
    client.wait(6);
    server.lag = 0;
    ASSERT_TRUE(client.soon([] { return mine().team.gold < 1'000'000; }));
    // Pressed as soon as the gold is gone, so it still belongs to the first purchase and must not
    // start another.
    pressKey(Key::enter);
    EXPECT_EQ(server.all<BuyItem>().size(), 1u);

    // The text asks about leaving a guild, but the callback sends an UnequipItem and does not look
    // at the result. What counts is that the request goes out from a question answered by the
    // enter key.
    MessageWindow::ShowYesNo("guild.confirmleave", [](MessageWindowResultType) {
        UnequipItem request;
        request.slotType = static_cast<int32_t>(ItemSlotType::Equip_Weapon);
        ask(WindowManager::instance(), request);
    });
    client.wait(1);
    server.lag = 1000;
    pressKey(Key::enter);
    comeBack();
    EXPECT_EQ(toast(), "The line broke before an answer came. See what became of it before you go on.");
}

// The reward that he has taken would stay on offer.
TEST_F(LostAnswers, OfARaidAreAskedForAnew) {
    Guild& guild = enterGuild(GuildMemberType::Member);
    const auto raid = std::make_shared<GuildRaidSchema>();
    raid->Id = 77;
    raid->fieldId = "GuildLair";
    raid->timeLimit = TimeUtil::GetCurrentUSec() + 3600;
    guild.raids.push_back(raid);
    // The guild shares this record with the test, which sets the reward in it later and reads
    // there whether it was paid out.
    const auto own = std::make_shared<GuildRaidParticipant>(Session::teamId(), "Annika", raid->Id);
    guild.AddParticipant(own);
    client.frames(5);
    const GuildInfoWindow& info = *GuildWindow::open()->info;
    client.frames(10);

    own->rewardCount = 1;
    client.click(info.Tab_Raid);
    client.frames(10);
    const Button& offer = *info.page<GuildRaidsWidget>()->Btn_RankReward;
    lose<ReceiveGuildRaidReward>(info.page<GuildRaidsWidget>()->Btn_RankReward);
    // 0 on the server means that the reward was paid. The client had no answer to tell it so, and
    // can hide the button only after it has asked for the raid again.
    EXPECT_EQ(own->rewardCount, 0);
    EXPECT_FALSE(offer.object()->active());

    own->rewardCount = 1;
    client.click(info.Tab_Basic);
    client.frames(10);
    client.click(info.page<GuildBasicWidget>()->Btn_History);
    client.frames(10);
    const auto& past =
        *WindowManager::get<GuildHistoryWidget>(false)->grid->getFirst()->get<GuildHistoryItem>();
    const std::string before = past.rewardCount->text;
    lose<ReceiveGuildRaidReward>(past.Btn_Receive);
    EXPECT_NE(past.rewardCount->text, before);
}

// His gift would be there twice.
TEST_F(LostAnswers, ToWhoSharesFundsNameWhoMayHaveThem) {
    GameServer& server = client.game.server;
    const auto account = server.accounts.get(77);
    account->teams = {createCharacter("Mira", RaceType("DarkWizard"), 9)};
    // Mira enters before he does, so she is a member already when the client is told of the guild.
    GuildLife::enter(server, *guilds.of(server).find(1), *account->teams[0], GuildMemberType::Member);
    Guild& guild = enterGuild(GuildMemberType::SubMaster);
    guild.info.crystal = 1000;
    GuildWindow& window = *GuildWindow::open();
    client.frames(10);
    client.click(window.Tab_Manage);
    client.frames(10);
    const auto& manager = *Scenes::find<GuildManagerWindow>();
    client.click(manager.Tab_Tax);
    client.frames(10);
    GuildManageTaxWidget& funds = *manager.tax;
    funds.onClick(account->teams[0]->Id());
    client.frames(3);
    client.click(funds.Btn_InputTax);
    client.frames(3);
    // Confirmed without a digit, which leaves the amount at 1. Hence 1000 - 1 = 999 at the end,
    // where a second gift would make it 998.
    client.click(funds.numpad->Btn_Confirm);
    client.frames(3);
    client.click(funds.Btn_Distribute);
    loseAtYes<GuildDistributeTax>();
    EXPECT_EQ(guild.info.crystal, 999);
    EXPECT_THAT(toast(), StartsWith("There was no answer. Mira may have a share"));
}

TEST_F(LostAnswers, ToAGiftForHisGuildLeaveNothingChosen) {
    enterGuild(GuildMemberType::Member);
    const auto rows = Data::ItemTable()->GetAll();
    // Takes the first row that a guild accepts, so the test depends on no item's name. The table
    // must have such a row, as the result is not compared with the end.
    const int32_t type = (*std::ranges::find_if(rows, &ItemData::canDonateToGuild))->GetIdNum();
    for (TeamInfo* const each : both()) each->inventory.addMaterial(type, 100);
    GuildWindow::open();
    client.frames(10);
    auto& gift = *WindowManager::open<GuildDonateWidget>();
    client.frames(3);
    gift.addDonating(type, 40);
    client.frames(3);
    lose<GuildDonate>(gift.Btn_Confirm);
    EXPECT_EQ(mine().inventory.countMaterial(type), 60);
    EXPECT_EQ(countShown(*gift.selected), 0);
    EXPECT_THAT(toast(), StartsWith("There was no answer"));
}

// Mira has to exist on the server, or there would be nobody to write to. The toast says no more
// than that the letter may have arrived, for the client cannot tell a lost request from a lost
// answer.
TEST_F(LostAnswers, ToALetterTellThatItMayHaveArrived) {
    const auto account = client.game.server.accounts.get(77);
    account->teams = {createCharacter("Mira", RaceType("DarkWizard"), 9)};
    auto& letter = *WindowManager::open<MailWriteMsgWindow>();
    client.frames(3);
    letter.receiver->setText("Mira");
    letter.title->setText("Hello");
    letter.msg->setText("Hello");
    client.frames(3);
    lose<Mail_SendMsg>(letter.Btn_Send);
    EXPECT_EQ(toast(), "There was no answer. Your letter may have arrived already.");
}

// As many of the stack would still be chosen, and he would sell them, too.
TEST_F(LostAnswers, ToASaleLeaveNoneOfItsStacksInTheCart) {
    const int32_t potion = itemNumber("SmallHealingPotion");
    // Counted before the 100 are added, as he may have some already. With 100 more and 40 of them
    // sold, he ends up with 60 above this number.
    const int32_t before = mine().inventory.countMaterial(potion);
    SellWidget& cart = putIntoCart(potion, 40);
    lose<SellItems>(cart.Btn_Sell);
    EXPECT_EQ(mine().inventory.countMaterial(potion), before + 60);
    EXPECT_EQ(cart.count(), 0);
}

TEST_F(LostAnswers, ToWhatAPetEatsLeaveNoMoreOfItChosen) {
    const int32_t cookie = itemNumber("PetCookie");
    for (TeamInfo* const each : both()) {
        each->inventory.addMaterial(cookie, 100);
        each->addPet(std::make_shared<PetSchema>(21, 0, "Owl"));
    }
    WindowManager::open<PetWindow>();
    client.frames(3);
    auto& panel = *Scenes::find<PetLevelUpWidget>(true);
    panel.Set(mine().findPet(21));
    client.frames(3);
    // Two entries of one cookie each go straight into the list, so 98 of 100 are left later. No
    // tap tells the panel of them, so InvalidateNow has to do it before the press.
    for (int i = 0; i < 2; ++i)
        panel.selectGrid->accumList.push_back(std::make_shared<MaterialSchema>(mine().Id(), cookie, 1));
    panel.InvalidateNow();
    lose<LevelUpPet>(panel.btn_Ok);
    EXPECT_EQ(mine().inventory.countMaterial(cookie), 98);
    EXPECT_TRUE(panel.selectGrid->accumList.empty());
}

// The request follows long after the press.
TEST_F(LostAnswers, ToACombinationLeaveNoMoreStonesChosen) {
    const int32_t stone = itemNumber("StrengthenStone_Weapon_01");
    for (TeamInfo* const each : both()) each->inventory.addMaterial(stone, 10);
    auto& window = *WindowManager::open<ItemCombineWindow>();
    client.frames(3);
    client.click(window.Btn_AutoSelect);
    client.frames(3);
    ASSERT_GT(window.GetMaterialCount(), 0);
    // soon might give up before this request goes out. So the steps of send are done here one by
    // one, with up to 10 seconds for the request to arrive.
    client.game.server.wire.lag = 1000;
    client.click(window.btnConfirm);
    const auto isAsked = [this] { return !client.game.server.wire.all<CombineItem>().empty(); };
    ASSERT_TRUE(client.until(isAsked, 10));
    comeBack();
    EXPECT_EQ(window.GetMaterialCount(), 0);
    EXPECT_EQ(toast(), "The line broke before an answer came. See what became of it before you go on.");
}

// Two windows under one rule: what has been sent is no longer chosen. The 40 potions are counted
// down from the full stack. The 12 pelts are fewer than the collection takes, so it has room for
// more, and another press would bring it to 24.
TEST_F(LostAnswers, ToWhatIsTakenApartOrCollectedLeaveNoMoreOfItChosen) {
    const int32_t potion = itemNumber("HealingPotion"), pelt = itemNumber("WolfPelt");
    for (TeamInfo* const each : both()) {
        for (const int32_t type : {potion, pelt}) each->inventory.addMaterial(type, 100);
    }
    const int32_t potions = mine().inventory.countMaterial(potion);
    auto& window = *WindowManager::open<ExtractWindow>();
    window.selectGrid->SetSelectedCount(40);
    client.frames(3);
    client.click(window.Btn_Extract);
    loseAtYes<ExtractItem>();
    EXPECT_EQ(mine().inventory.countMaterial(potion), potions - 40);
    EXPECT_EQ(window.selectGrid->GetSelectedCount(), 0);

    const CollectionData& pelts = *Data::CollectionTable()->Get(2); // takes 30 of them
    auto& detail = *WindowManager::open<CollectionWindow>(true, pelts.type)->detail;
    detail.Set(&pelts);
    detail.OnImprint(pelts, 0);
    detail.imprintWidget->itemSelectGrid->SetSelectedCount(12);
    detail.imprintWidget->Invalidate();
    client.frames(3);
    lose<CollectionImprint>(detail.imprintWidget->Btn_Confirm);
    EXPECT_EQ(mine().getCollectionImprinted(pelts, 0), 12);
    EXPECT_EQ(detail.imprintWidget->GetImprintingCount(), 0);
}

// The cart has to be empty here as well. The bag is not checked, as nothing in loseInSilence makes
// sure that the sale has reached the server.
TEST_F(LostAnswers, OnASilentLineLeaveNothingChosenEither) {
    SellWidget& cart = putIntoCart(itemNumber("SmallHealingPotion"), 40);
    loseInSilence(cart.Btn_Sell);
    EXPECT_EQ(cart.count(), 0);
}

// The server answers at once when he tries to come back, or lags by 240 or 480 frames at first.
// The message must not get lost on the longer ways back.
TEST_F(LostAnswers, OnASilentLineAreToldOnceHeIsBack) {
    for (const float secondsMore : {0, 8, 16}) { // he reads each time that the server does not answer
        for (TeamInfo* const each : both()) each->addVehicle(std::make_shared<VehicleSchema>(5, 0, "Horse"));
        const auto& window = *WindowManager::open<RebuyWindow>(false, mine().findVehicle(5));
        client.frames(3);
        loseInSilence(window.Btn_Rebuy, secondsMore);
        EXPECT_EQ(toast(), "The line broke before an answer came. See what became of it before you go on.")
            << secondsMore;
    }
    auto& letter = *WindowManager::open<MailWriteMsgWindow>();
    client.frames(3);
    for (TextInput* const each : {letter.receiver.get(), letter.title.get(), letter.msg.get()})
        each->setText(there().team->Name());
    client.frames(3);
    loseInSilence(letter.Btn_Send);
    EXPECT_EQ(toast(), "There was no answer. Your letter may have arrived already.");
}

// Else he reads that no answer came when he loses his next line, having pressed nothing there.
TEST_F(LostAnswers, AreNothingToWhoHasLoggedOut) {
    auto& exit = *WindowManager::getOverlay<ExitConfirmWindow>(true);
    exit.Show(true);
    client.frames(5);
    // Neither send nor lose fits here: the logout ends the line by itself, and this must not count
    // as a break under his press.
    tap(exit.Btn_Logout);
    ASSERT_TRUE(client.isAt(SceneType::LoginScene));
    EXPECT_FALSE(CustomRaycaster::takeUnansweredPress());
}

// He sees the buttons again before he is in the field. The server would know other skills than he has there.
TEST_F(LostAnswers, DoNotSpoilWhatHeChangesOnHisWayBack) {
    for (TeamInfo* const each : both()) each->team.level = 30;
    // Cut by hand, as comeBack would wait until he plays again, and the change has to be made
    // before that.
    client.game.server.wire.hangUp();
    ASSERT_TRUE(client.soon([] { return Scenes::find<ReconnectWindow>(true) != nullptr; }));
    ASSERT_TRUE(client.soon([] { return !Scenes::find<ReconnectWindow>(true); }));
    // This is the moment that the test is about: the reconnect window has gone, and there is no
    // hero yet. With a hero, it would try an ordinary change.
    ASSERT_FALSE(CurrentBattle::hero());
    ShortcutSlotDataMgr::ChangeSkillPreset({});
    ASSERT_TRUE(client.soon([this] { return there().team->skillPresetIndex() == 1; }) && plays());
    EXPECT_EQ(mine().skillPresetIndex(), 1);
}

// His collections would stay incomplete without a word: until he is back, the server refuses each thing.
TEST_F(LostAnswers, KeepNobodyFromCompletingAllHisCollections) {
    // Five owls, 21 to 25, and three foxes, 26 to 28, so that there is more than one collection to
    // complete.
    for (uint64_t id = 21; id <= 28; ++id) {
        for (TeamInfo* const each : both())
            each->addPet(std::make_shared<PetSchema>(id, 0, id < 26 ? "Owl" : "Fox"));
    }
    auto& window = *WindowManager::open<CollectionWindow>();
    client.frames(3);
    client.click(window.Btn_AutoComplete);
    client.frames(3);
    const auto all = window.autoComplete->list();
    ASSERT_GT(all.size(), 1u);
    lose<CollectionImprint>(window.autoComplete->Btn_Confirm);
    const auto isDone = [](const CollectionData* each) { return mine().isCollectionCompleted(each->id); };
    // The line broke under the first request. The collections behind it have to follow by
    // themselves after the return, and they get up to 10 seconds for it.
    EXPECT_TRUE(client.until([&] { return std::ranges::all_of(all, isDone); }, 10));
}

// --- The market ---

class LostAnswersOfMarket : public LostAnswers {
protected:
    ExchangeWindow* window = nullptr;

    // Both lists refresh over the line. The first frames let a refresh begin, or the wait could
    // find the lists idle and end too early. The last ones let the cells follow. window must be
    // set, which open does.
    void settle() {
        client.frames(3);
        const auto& found = *window->search->searchResults;
        EXPECT_TRUE(client.soon([&] { return !found.isRefreshing() && !own().isRefreshing(); }));
        client.frames(3);
    }
    // Takes a function instead of a tab, because the tab can be reached only through the window
    // that is opened here.
    void open(TabMenu* (*tab)(const ExchangeWindow&)) {
        window = WindowManager::open<ExchangeWindow>();
        settle();
        client.click(tab(*window));
        settle();
    }
    static TabMenu* toSell(const ExchangeWindow& window) { return window.Tab_MyStatus; }
    static TabMenu* toBuy(const ExchangeWindow& window) { return window.Tab_Search; }
    ExchangeSchemaWidgetList_MyStatus& own() const { return *window->myStatus->list; }
};

TEST_F(LostAnswersOfMarket, ShowWhatHeOffers) {
    for (TeamInfo* const each : both()) each->inventory.addItem(makeItem("FineSword_A", 901));
    open(toSell);
    window->myStatus->ShowRegister(mine().findItem(901));
    client.frames(3);
    const ExchangeRegisterWidget& offer = *window->myStatus->registerWidget;
    client.click(offer.Btn_price);
    client.frames(1);
    for (const char* const digit : {"9", "9"}) client.click(offer.numpad->btnParents->find(digit));
    client.frames(3);
    client.click(offer.Btn_Confirm);
    loseAtYes<Exchange_Register>();
    settle();
    EXPECT_FALSE(mine().findItem(901) || offer.isActive());
    EXPECT_EQ(own().count(), 1) << "else it would seem to be gone";
}

TEST_F(LostAnswersOfMarket, AreNotAllThatHeMisses) {
    for (TeamInfo* const each : both()) each->inventory.addItem(makeItem("FineSword_A", 901));
    Exchange_Register request;
    request.price = 100;
    request.itemUid = 901;
    NetMsgExtension::Request(request);
    open(toSell);
    ASSERT_EQ(own().count(), 1);
    Market& market = Market::of(client.game.server);
    // Sold on the server without his doing. The line is cut before another frame passes, so he has
    // to learn of it by the return.
    market.sell(*market.find(own().exchanges().at(0)->Id));
    comeBack();
    settle();
    EXPECT_EQ(own().exchanges().at(0)->state, static_cast<uint8_t>(ExchangeState::SOLD_OUT));
}

// The button takes back one offer with each request. The line breaks after the first, so one of
// the four swords is in his bag, and three must still be listed.
TEST_F(LostAnswersOfMarket, ShowWhatHeHasYetToTakeBack) {
    for (uint64_t id = 901; id <= 904; ++id) {
        for (TeamInfo* const each : both()) each->inventory.addItem(makeItem("FineSword_A", id));
        Exchange_Register request;
        request.price = 100;
        request.itemUid = id;
        NetMsgExtension::Request(request);
    }
    ASSERT_TRUE(client.soon([] { return mine().inventory.items.empty(); }));
    open(toSell);
    // Ends the sales in the client's list alone, so that the window takes them for over and lets
    // him withdraw them. The server's offers are not touched.
    for (const auto& each : own().exchanges()) each->saleEndTime = 1;
    window->myStatus->Invalidate();
    client.frames(3);
    lose<Exchange_Cancel>(window->myStatus->Btn_WithdrawAll);
    settle();
    EXPECT_EQ(mine().inventory.items.size(), 1u);
    EXPECT_EQ(own().count(), 3);
}

// One offer fewer is found after the return, as the purchase went through. The detail stays open,
// and its button has to work again: the second press gets its answer and closes it.
TEST_F(LostAnswersOfMarket, DoNotOfferWhatHeHasBought) {
    open(toBuy);
    client.click(window->search->tabs->object()->children().at(2)->get<TabMenu>());
    client.frames(3);
    client.click(window->search->subtabs->object()->children().at(0)->get<TabMenu>());
    settle();
    const ExchangeSchemaWidgetList_Search& found = *window->search->searchResults;
    const int32_t count = found.count();
    ASSERT_GT(count, 1);
    client.click(found.grid->Objs().at(0)->get<ExchangeSchemaWidget>()->Btn_Buy);
    client.frames(3);
    lose<Exchange_Buy>(found.detail->Btn_Buy);
    settle();
    EXPECT_EQ(found.count(), count - 1);
    EXPECT_TRUE(found.detail->isActive()) << "he could not try again";
    client.click(found.detail->Btn_Buy);
    settle();
    EXPECT_FALSE(found.detail->isActive());
}

// --- Events ---

class LostAnswersOfEvents : public LostAnswers {
protected:
    // The module is added after his login, so the start of the stage is told to it by hand. It has
    // to be there before the events begin, or it could miss what the server sends. The second at
    // the end gives that time to arrive.
    LostAnswersOfEvents() {
        addModules<EventGameManager>();
        EventGameManager::Instance->OnBattleStageInit({});
        LiveEvents::begin(there());
        there().pushWaiting();
        client.wait(1);
    }
    // Takes the last event of this type from the client's list. There has to be one, and the
    // constructor sees to that before a test runs.
    static uint64_t eventId(EventDataType type) {
        return EventGameManager::Instance->FindActivatedEventInfoList(type)->back()->eventId;
    }
};

TEST_F(LostAnswersOfEvents, ToTheEndOfALapLetHimGoOn) {
    const uint64_t id = eventId(EventDataType::EventGame_ZozeZizara);
    const auto event = LiveEvents::find(there(), id);
    // The same 30 moves on both sides, so that the server, too, sees a finished lap when the
    // client asks for the reward.
    BoardGameProgress(*event, *LiveEvents::rowOf(there(), *event)).HandleMoveCount(30);
    EventGameManager::Instance->FindEventGame<EventGameHandlerZozeZizara>(id)->progress().HandleMoveCount(30);
    const auto& window = *WindowManager::open<ZozeZizaraEventWindow>();
    client.frames(3);
    ASSERT_TRUE(window.rewardResultObj->active());
    lose<EventGameZozeZizaraRewardReceived>(window.rewardReceiveButton);
    EXPECT_FALSE(window.rewardResultObj->active());
}

TEST_F(LostAnswersOfEvents, ToAHandTellHowItWent) {
    const auto event = LiveEvents::find(there(), eventId(EventDataType::EventGame_RSP));
    const auto& window = *WindowManager::open<RSPWindow>(false, std::string("Village.Blacksmith"));
    // A last try of 0 without a win is recorded as neither lost nor drawn, so its text stays
    // general. A win shows its window and brings one ticket, and its toast is not checked.
    const std::tuple<bool, int32_t, const char*> cases[] = {
        {false, 0, "You did not win this one."},
        {false, HandGameProgress::Lost, "You lose this one."},
        {false, HandGameProgress::Drawn, "A draw! Once more?"},
        {true, 0, ""}};
    for (const auto& [wins, lastTry, told] : cases) {
        client.frames(3);
        client.click(window.playerSlots[0].rectTrm);
        client.frames(3);
        send<Minigame_RSP>(window.btnStartGame);
        // Whatever came of the hand is overwritten while the answer is held back. The client
        // learns of this row only by coming back, and has to tell the result from it.
        const auto row = LiveEvents::rowOf(there(), *event);
        row->setProgressByPos(HandGameProgress::Wins, wins, false);
        row->setProgressByPos(HandGameProgress::LastTry, lastTry, false);
        comeBack();
        EXPECT_EQ(window.resultWindow->isActive(), wins);
        EXPECT_EQ(mine().inventory.countMaterial(itemNumber("FortuneTicket")), wins);
        if (!wins) EXPECT_EQ(toast(), told);
    }
}

// Drawing the card is answered as usual, and just the answer to taking the reward is lost. The
// round is over then, so the table must not stay.
TEST_F(LostAnswersOfEvents, ToWhoTakesHisCardLeadBackToTheStart) {
    for (TeamInfo* const each : both()) each->inventory.addMaterial(itemNumber("FortuneTicket"), 1);
    const auto& window =
        *WindowManager::open<RandomPickWindow>(false, eventId(EventDataType::EventGame_RandomPick));
    client.frames(3);
    client.click(window.startWidget->GoToPlayBtn);
    client.wait(1);
    const RandomPickPlayWidget& table = *window.playWidget;
    const auto cards = table.object()->allInTree<RandomCard>(false);
    ASSERT_FALSE(cards.empty());
    client.click(cards.front());
    ASSERT_TRUE(client.until([&] { return table.acceptBtn->object()->active(); }, 30));
    lose<RandomPickReward>(table.acceptBtn);
    EXPECT_EQ(window.selectedWidget(), RandomPickWindow::SelectedWidget::StartWidget);
}

// The two pets are kept on the server before the window opens and lists them. One comes back, so
// one cell must go dark, though no answer said which.
TEST_F(LostAnswersOfEvents, DoNotListWhatHasComeBack) {
    for (const uint64_t id : {81, 82}) LostThings::keep(there(), PetSchema(id, 0, "Owl"));
    const auto& window = *WindowManager::open<BringBackWindow>(true, eventId(EventDataType::BringBack));
    client.wait(1);
    ASSERT_EQ(countShown(*window.grid), 2);
    client.click(window.grid->Objs()[0]->get<BringBackListItem>()->Btn_BringBack);
    client.frames(3);
    lose<BringBack_Execute>(window.confirm->Btn_Confirm);
    EXPECT_EQ(mine().petList.size(), 1u);
    EXPECT_FALSE(window.confirm->object()->active());
    EXPECT_EQ(countShown(*window.grid), 1);
}

} // namespace
} // namespace game
