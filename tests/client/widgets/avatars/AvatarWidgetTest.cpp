/*
 * Checks what an avatar card shows for another player, for the player himself, for nobody and for
 * a deleted one. Set takes a team id and may have to wait for the card from the server, while
 * SetAvatarInfo fills the view from a card at hand. The tests therefore watch both the texts and
 * the order in which answers arrive.
 */
#include "client/widgets/avatars/AvatarWidget.h"

#include "client/net/stores/AvatarManager.h"
#include "client/widgets/MonsterClassWidget.h"
#include "client/widgets/avatars/PhotoWidget.h"
#include "client/widgets/marks/NationWidget.h"
#include "engine/templates/Templates.h"
#include "records/guild/AvatarGuildSchema.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

struct AvatarWidgetTest : testing::Test {
    TestClient client;
    TestGame game;
    // Both players are built with game, so it has to be declared before them.
    TestPlayer other{game, "Anna", "DarkWizard", 7}, player{game, "Hunter", "Crusader"};

    AvatarWidgetTest() { AvatarManager::StaticInit(); }
    AvatarWidget* make() { return Templates::make<AvatarWidget>("Ui/Widgets/AvatarWidget", client.canvas()); }
    // A hidden label counts as empty, so an expected "" accepts a label that is switched off as
    // well as one without text.
    static std::string textOf(const Label* label) { return label->object()->activeSelf() ? label->text : ""; }
};

TEST_F(AvatarWidgetTest, ShowsWhoAnotherPlayerIs) {
    AvatarWidget* const view = make();
    view->Set(other.team->Id(), "Ann");
    EXPECT_EQ(textOf(view->tmp_name), "Ann") << "until the card comes";
    EXPECT_TRUE(client.soon([&] { return textOf(view->tmp_name) == "Anna"; }));
    EXPECT_EQ(textOf(view->tmp_level), "Lv.7");
    EXPECT_EQ(textOf(view->tmp_lastLoginTime), "Online");
    AvatarManager::SetOnline(other.team->Id(), false);
    EXPECT_EQ(textOf(view->tmp_lastLoginTime), "");
    EXPECT_TRUE(view->Photo->object()->activeSelf());
    EXPECT_TRUE(view->noGuild->active() && view->classWidget->object()->active());

    view->Set(0);
    EXPECT_FALSE(view->noGuild->active()) << "nobody has no guild, either";
    auto later = std::make_shared<AvatarGuildSchema>(*player.team->getAvatar());
    // The card is a copy of the player's own, filed under the id that the view showed before. Had
    // Set(0) left the view listening for that id, a name would appear now.
    AvatarManager::arrived(other.team->Id(), later);
    EXPECT_EQ(textOf(view->tmp_name), "") << "it shows nobody";
}

TEST_F(AvatarWidgetTest, FollowsWhomItWasGivenLast) {
    AvatarWidget* const view = make();
    view->Set(other.team->Id());
    view->Set(player.team->Id());
    EXPECT_EQ(textOf(view->tmp_name), "Hunter") << "the player's own card needs no server";
    bool hasCome = false;
    // Waits until the answer for the first id is really there. Without it the last check could
    // pass only because the late card had not come yet.
    AvatarManager::once(other.team->Id(), view, [&](uint64_t, const auto&) { hasCome = true; });
    EXPECT_TRUE(client.soon([&] { return hasCome; }));
    EXPECT_EQ(textOf(view->tmp_name), "Hunter");
}

TEST_F(AvatarWidgetTest, ShowsWhatTheCardHas) {
    AvatarWidget* const view = make();
    const auto card = other.team->getAvatar();
    card->gender = 1;
    card->nation = static_cast<int8_t>(Nationality::Korean);
    card->guildId = 3;
    card->guildName = "Wanderers";
    card->online = false;
    card->lastLoginTime = 0;
    view->SetAvatarInfo(card);
    EXPECT_TRUE(view->imgGender->object()->activeSelf() && view->imgNation->object()->activeSelf());
    EXPECT_EQ(textOf(view->tmp_guildname), "Wanderers");
    EXPECT_EQ(textOf(view->tmp_lastLoginTime), "");

    card->gender = card->nation = -1;
    card->guildId = 0;
    view->SetAvatarInfo(card);
    EXPECT_FALSE(view->imgGender->object()->activeSelf() || view->imgNation->object()->activeSelf());
    EXPECT_EQ(textOf(view->tmp_guildname), "");

    // The gender sign was hidden just before, so it is shown once more. Otherwise the check after
    // the null card would prove nothing.
    card->gender = 1;
    view->SetAvatarInfo(card);
    view->SetAvatarInfo(nullptr);
    EXPECT_FALSE(view->imgGender->object()->activeSelf()) << "a monster may be next";
    EXPECT_EQ(textOf(view->tmp_name), "Deleted") << "lists had rows of nobody";
    EXPECT_FALSE(view->Photo->object()->activeSelf());
}

} // namespace
} // namespace game
