#include "client/widgets/avatars/AvatarWidget.h"

#include "client/net/stores/AvatarManager.h"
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
    TestPlayer other{game, "Anna", "DarkWizard", 7}, player{game, "Hunter", "Crusader"};

    AvatarWidgetTest() { AvatarManager::StaticInit(); }
    AvatarWidget* make() { return Templates::make<AvatarWidget>("Ui/Widgets/AvatarWidget", client.canvas()); }
    static std::string textOf(const Label* label) { return label->object()->activeSelf() ? label->text : ""; }
};

TEST_F(AvatarWidgetTest, ShowsWhoAnotherPlayerIs) {
    AvatarWidget* const view = make();
    view->Set(other.team->Id(), "Ann");
    EXPECT_EQ(textOf(view->tmp_name), "Ann") << "until the card comes";
    EXPECT_TRUE(client.soon([&] { return textOf(view->tmp_name) == "Anna"; }));
    EXPECT_EQ(textOf(view->tmp_level), "Lv.7");
    EXPECT_EQ(textOf(view->tmp_lastLoginTime), "Online");
    EXPECT_TRUE(view->Photo->object()->activeSelf());

    view->Set(0);
    auto later = std::make_shared<AvatarGuildSchema>(*player.team->getAvatar());
    AvatarManager::arrived(other.team->Id(), later);
    EXPECT_EQ(textOf(view->tmp_name), "") << "it shows nobody";
}

} // namespace
} // namespace game
