#include "client/assets/text/LocalStringMgr.h"

#include <gtest/gtest.h>

#include "client/assets/text/KoreanParticles.h"
#include "client/assets/text/LabelLocalFormat.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

struct LocalStringMgrTest : testing::Test {
    LocalStringMgrTest() {
        LocalStringMgr::source = [](std::string_view, std::string_view key) -> std::string {
            return key == "lost" ? "{0}을(를) 잃었습니다 {1}" : "";
        };
    }
    ~LocalStringMgrTest() override {
        LocalStringMgr::source = nullptr;
        LocalStringMgr::CurLang = LanguageType::English;
    }
};

TEST_F(LocalStringMgrTest, FillsTheTextOfAKey) {
    EXPECT_FALSE(LocalStringMgr::hasString("ui", "found"));
    EXPECT_EQ(LocalStringMgr::getString("ui", "found"), "found");
    EXPECT_EQ(LocalStringMgr::getFormat("ui", "lost", {"칼", 2}), "칼을(를) 잃었습니다 2");
    LocalStringMgr::CurLang = LanguageType::Korean;
    EXPECT_EQ(LocalStringMgr::getFormat("ui", "lost", {"칼", 2}), "칼을 잃었습니다 2");
    EXPECT_EQ(LocalStringMgr::GetBuiltInMsg("loginmessagewindow.ok"), "확인");

    const LogCapture log; // a translator's mistake costs the text, not the window
    EXPECT_TRUE(LocalStringMgr::getFormat("ui", "lost", {"칼"}).starts_with("ui@lost=>"));
    EXPECT_EQ(log.lines().size(), 1u);
}

TEST_F(LocalStringMgrTest, LabelsShowTheirText) {
    TestEngine engine;
    auto* label = &SceneObject::create("label", engine.canvas())->need<Label>();
    auto* local = label->object()->add<LabelLocalFormat>();
    EXPECT_EQ(label->text, "Label"); // it names none
    local->category = "ui";
    local->stringkey = "lost";
    local->setParams({"A", "B"});
    EXPECT_EQ(label->text, "A을(를) 잃었습니다 B");
}

TEST(KoreanParticles, FollowTheLastSound) {
    const std::pair<const char*, const char*> cases[] = {
        {"검을(를) 팔다", "검을 팔다"},
        {"사과을(를) 팔다", "사과를 팔다"},
        {"아이(이)가 왔다", "아이가 왔다"},
        {"<color=#f00>칼</color>(이)가", "<color=#f00>칼</color>이"},
        {"서울(으)로", "서울로"},
        {"산(으)로", "산으로"},
        {"3은(는)", "3은"},
        {"Ann은(는) (1)", "Ann은(는) (1)"},
    };
    for (const auto& [text, chosen] : cases) EXPECT_EQ(chooseKoreanParticles(text), chosen);
}

} // namespace
} // namespace game
