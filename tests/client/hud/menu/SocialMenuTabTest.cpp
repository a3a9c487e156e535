/*
 * Builds a small social tab by hand from three buttons, one of them locked, and folds it out and
 * in. Whether it is open is kept in the saved client data, so a tab that is made later starts in
 * the state in which the earlier one was left.
 */
#include "client/hud/menu/SocialMenuTab.h"

#include <gtest/gtest.h>

#include "client/app/storage/ClientSaveData.h"
#include "client/ui/buttons/ContentLocks.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

// A button that players may not have leaves its place empty.
TEST(SocialMenuTab, FoldsItsButtons) {
    TestClient client;
    struct : ContentLocks {
        bool isLock(ContentLockType type, bool) override { return type == ContentLockType::ScreenShot; }
    } const locks;
    const auto make = [&] {
        auto* const tab = Templates::make<SocialMenuTab>("", client.canvas());
        for (const SocialBtnType type :
             {SocialBtnType::SocialButton, SocialBtnType::ScreenShot, SocialBtnType::None})
            SceneObject::create("button", tab->object())->add<SocialMenuItem>()->btnType = type;
        // The background is set before the first frame, in which the tab gives it its width.
        tab->btnBackground = &Rect::of(*SceneObject::create("ground", client.canvas()));
        client.frames(1);
        return tab;
    };
    // The search passes over inactive buttons: it finds none in the folded tab although three
    // exist.
    const auto shown = [](SocialMenuTab* tab) { return tab->object()->allInTree<SocialMenuItem>().size(); };
    SocialMenuTab* const tab = make();
    EXPECT_EQ(shown(tab), 0u) << "at first";
    // All three places count, the locked one too. With a spacing of 10 that would be 13 + 50 * 3 =
    // 163.
    EXPECT_EQ(tab->btnBackground->size().x, 13 + (tab->horizontalLayoutGroup->spacing + 40) * 3);
    tab->OnClickButtonMenu();
    EXPECT_EQ(shown(tab), 2u);
    EXPECT_EQ(shown(make()), 2u) << "as it was left";
    tab->tabMenu->setSelected(true);
    tab->OnClickButtonMenu();
    EXPECT_EQ(shown(tab), 0u);
    EXPECT_FALSE(ClientSaveData::SocialMenuTabOpened.get());
}

} // namespace
} // namespace game
