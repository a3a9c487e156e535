// What a player was told is so, whatever ends the server next.
#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <csignal>

#include "core/random/MersenneTwister.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/rewards/CashPurchaseInfo.h"
#include "messages/chat/Mailbox.h"
#include "messages/exchange/ExchangeOffers.h"
#include "messages/exchange/ExchangeSearch.h"
#include "messages/guildlife/GuildFunds.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Mailbox.h"
#include "server/subjects/store/Market.h"
#include "state/market/Trading.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/steps/BuyOne.h"
#include "tests/support/steps/FoundGuild.h"

namespace game {
namespace {

using namespace NetMsg;

// There is more of everything than the rounds are meant to use up, so that a refusal for want of
// gold or goods does not blur the counts.
constexpr int32_t gold = 1'000'000, crystals = 100'000, things = 1000, mailsSent = 150, price = 50;

int32_t typeOf(const char* name) {
    return itemNumber(name);
}

// What the players were told in all processes.
struct Told {
    // Each count goes up only after the answer has come. A kill between the deed and the answer
    // leaves the server one ahead of it, never behind.
    std::atomic<int32_t> bought, traded, taken, donated;
    std::atomic<bool> plays;
};

// Forks a process that plays on one folder, kills it at a random moment, and does so again and
// again. At the end the test opens the folder itself and compares the accounts with the counts in
// shared memory. The children inherit this object, but play() never returns, so only the process
// of the test runs its destructor.
class KilledServer : public testing::Test {
protected:
    const TempFolder folder;
    // The mapping is shared and anonymous, so what a child counts outlives it and is seen by its
    // parent. The system fills it with zeros, and all counts begin there.
    Told& told = *static_cast<Told*>(
        mmap(nullptr, sizeof(Told), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));

    ~KilledServer() override { munmap(&told, sizeof told); }

    // Hands out what is bought, traded, sent and donated later. These amounts are where the sums
    // at the end of the test start from, so a change here has to be made there too.
    static void furnish(TestGame& game, TestPlayer& ann, TestPlayer& bob) {
        for (TestPlayer* const each : {&ann, &bob}) {
            each->theirs().team.gold = gold;
            each->theirs().addCrystal({Platform::Character, {}, crystals});
        }
        for (const char* const thing : {"OgreTusk", "RaidStone"})
            ann.theirs().inventory.addMaterial(typeOf(thing), things);
        RewardInfo pelt;
        // Bob's box begins empty, as the test expects exactly 150 letters less those he has taken.
        mailboxes.of(bob.there()).mails.reset(); // the welcome
        for (int32_t i = 0; i < mailsSent; ++i) {
            const auto mail = Mailbox::write(bob.team->Id(), MailType::Gift);
            pelt.materials.edit() = {std::make_shared<MaterialSchema>(0, typeOf("WolfPelt"), 1)};
            Mailbox::enclose(*mail, pelt);
            Mailbox::send(game.server, mail);
        }
        // All this was changed directly and not by requests, so it is saved explicitly before play
        // begins.
        game.server.accounts.save();
    }

    void buy(TestPlayer& bob) const {
        if (bob.refused(buyOne("HealingPotions")).empty()) ++told.bought;
    }
    // Takes one tusk through the whole market: Ann offers it, Bob buys it, Ann fetches her
    // crystals. A kill between these steps leaves an offer that is unsold, or one that is sold and
    // not yet paid out, and the test counts both.
    void trade(TestPlayer& ann, TestPlayer& bob) const {
        Exchange_Register offer;
        offer.itemType = itemType("OgreTusk");
        offer.count = 1;
        offer.price = price;
        Exchange_Buy deal;
        deal.exchangeUid = ann.ask(offer).exchange->Id;
        // The start of the sale is moved into the past, so that Bob need not wait for it.
        Market::of(ann.server).find(deal.exchangeUid)->row->saleStartTime -= 3600;
        if (bob.refused(deal).empty()) ++told.traded;
        Exchange_Withdraw money;
        money.exchangeUid = deal.exchangeUid;
        ann.ask(money);
    }
    void takeMail(TestPlayer& bob) const {
        Mail_ReceiveReward request;
        // Once all letters are taken there is no front one to ask for, and the other steps go on
        // without this one.
        const auto& mails = *mailboxes.of(bob.there()).mails;
        if (mails.empty()) return;
        request.mailUids.edit() = {mails.front()->Id};
        if (bob.refused(request).empty()) ++told.taken;
    }
    void donate(TestPlayer& ann) const {
        // Later rounds find the guild on the disk. Founding it anew would cost another 500 gold,
        // which the sum at the end would show.
        if (!guilds.of(ann.server).of(ann.team->Id())) {
            foundGuild(ann, "Owls");
        }
        GuildDonate gift;
        gift.mat.edit() = {std::make_shared<MaterialSchema>(0, typeOf("RaidStone"), 1)};
        if (ann.refused(gift).empty()) ++told.donated;
    }

    [[noreturn]] void play() const {
        const TestEngine engine;
        TestGame game(folder.path);
        TestPlayer ann(game, "Ann", "Crusader", 9, 1), bob(game, "Bob", "Crusader", 9, 2);
        // Only the first round furnishes. Later ones find RaidStones in the saved bag, as long as
        // fewer than 1000 are donated.
        if (ann.theirs().inventory.countMaterial(typeOf("RaidStone")) == 0) furnish(game, ann, bob);
        // This is set only when everything is furnished and saved, and the parent waits for it
        // before it kills.
        for (told.plays = true;;) {
            buy(bob);
            trade(ann, bob);
            takeMail(bob);
            donate(ann);
        }
    }
};

TEST_F(KilledServer, LosesAndDoublesNothing) {
    constexpr int32_t rounds = 5;
    for (int32_t round = 0; round < rounds; ++round) {
        // Reset before the fork, so that the parent waits for the new child and not for what the
        // last one has set. It also stops waiting when the child ends by itself.
        told.plays = false;
        const pid_t server = fork();
        if (server == 0) play();
        while (!told.plays && waitpid(server, nullptr, WNOHANG) == 0) usleep(1000);
        // Between 10 and 200 milliseconds, so that each kill may hit another step.
        usleep(static_cast<useconds_t>(MersenneTwister::Range(10'000, 200'000)));
        // On a slow machine no round may have come as far as a donation. The last one waits for
        // it, since the guild and the stones are checked below.
        while (round == rounds - 1 && told.donated == 0 && waitpid(server, nullptr, WNOHANG) == 0)
            usleep(1000);
        // SIGKILL cannot be caught, so nothing is saved on the way out. The second waitpid makes
        // sure that the process is gone before the folder is opened again.
        kill(server, SIGKILL);
        waitpid(server, nullptr, 0);
    }
    const TestEngine engine;
    TestGame game(folder.path);
    const auto ann = game.server.accounts.character(Text("Ann"));
    const auto bob = game.server.accounts.character(Text("Bob"));
    ASSERT_TRUE(ann && bob);
    const auto& bag = bob->inventory;
    // Each end may leave one of each that was done and not told.
    const auto isSo = [](int32_t done, int32_t toldOf) { return done >= toldOf && done <= toldOf + rounds; };
    EXPECT_GT(told.donated, 0);

    const int64_t fee = Trading::GetRegisterFee(price);
    // A purchase brings ten potions for 360 gold: 30 potions are 3 packs, and Bob has 1,080 gold
    // less.
    const int32_t packs = bag.countMaterial(typeOf("HealingPotion")) / 10;
    EXPECT_PRED2(isSo, packs, told.bought);
    EXPECT_EQ(bob->team.gold, gold - packs * 360);

    // Bob was given no tusks, so each one he has was bought for 50 crystals: with 7 he has 350
    // crystals less.
    const int32_t tusks = bag.countMaterial(typeOf("OgreTusk"));
    EXPECT_PRED2(isSo, tusks, told.traded);
    EXPECT_EQ(bob->GetTotalCrystal(), crystals - tusks * price);
    // An offer that is sold out still holds Ann's money; one whose money she has fetched is no
    // longer listed.
    int32_t offered = 0, sold = 0;
    for (const auto& offer : *Market::of(game.server).offers) {
        if (offer->row->teamId != ann->Id()) continue;
        ++(offer->row->state == static_cast<uint8_t>(ExchangeState::SOLD_OUT) ? sold : offered);
    }
    const int32_t given = things - ann->inventory.countMaterial(typeOf("OgreTusk"));
    // Each tusk that Ann lacks is either still on offer or in Bob's bag. Those in sold-out offers
    // are already with Bob and are not added again.
    EXPECT_EQ(given, offered + tusks);
    const double share = Data::LoadedTable<GameParameters>().exchange.actualPriceReceiveRate;
    // She has been paid for what Bob has, less the offers whose money still waits: with 19 tusks
    // and one such offer, 18 times. Her share is rounded for each sale and not for the sum.
    EXPECT_EQ(ann->GetTotalCrystal(), crystals + (tusks - sold) * std::llround(price * share));

    const int32_t pelts = bag.countMaterial(typeOf("WolfPelt"));
    EXPECT_PRED2(isSo, pelts, told.taken);
    EXPECT_EQ(std::ssize(*mailboxes.of(game.server, bob->Id()).mails), mailsSent - pelts);

    const auto guild = guilds.of(game.server).of(ann->Id());
    ASSERT_TRUE(guild);
    // The fee is due for each offer, whether it was sold or not.
    EXPECT_EQ(ann->team.gold, gold - 500 - given * fee) << "it is founded once";
    // Each stone adds 100 to the total: 300 stand for 3 stones, and 997 must be left in her bag.
    const int32_t stones = guild->findMember(ann->Id())->totalSkylight / 100;
    EXPECT_PRED2(isSo, stones, told.donated);
    EXPECT_EQ(ann->inventory.countMaterial(typeOf("RaidStone")), things - stones);
}

TEST(FightsOnAKilledServer, LeaveWhatTheyHaveBrought) {
    const TestEngine engine;
    // The copy is taken while the game still runs, so it holds what a kill at that moment would
    // leave. Whatever the first game writes as it ends goes to the other folder only.
    const TempFolder running, killed;
    int64_t exp = 0;
    {
        TestGame game(running.path);
        TestHero ann(game, "Ann", "Crusader", 9, 1);
        ann.travel("WolfMeadow");
        TestHero::wait(11); // all is saved now and then
        // Counted after the wait, so that the gain checked below comes from the fights alone. Each
        // call of hasWon also keeps the latest value, which the copy has to show.
        const int64_t before = exp = ann.theirs().team.exp;
        const auto hasWon = [&] { return (exp = ann.team->team.exp) > before; };
        for (int i = 0; i < 60 && !hasWon(); ++i) ann.fight(1);
        ASSERT_TRUE(hasWon());
        std::filesystem::copy(running.path, killed.path, std::filesystem::copy_options::recursive);
    }
    TestGame game(killed.path);
    const TestHero ann(game, "Ann", "Crusader", 9, 1);
    EXPECT_EQ(ann.theirs().team.exp, exp);
}

} // namespace
} // namespace game
