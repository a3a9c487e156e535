/*
 * Checks lookup, formatting and redraw notices of LocalStringMgr, and the choice of Korean
 * particles. The fixture puts two texts into the category Bag; tests read them through static
 * methods and switch LocalData::curFlag where the language matters. Redraw notices go to
 * registered IInvalidate objects, for which Sign stands in and counts.
 */
#include "client/assets/text/LocalStringMgr.h"

#include <gmock/gmock.h>

#include "client/assets/text/KoreanParticles.h"
#include "engine/assets/Assets.h"
#include "engine/ui/Label.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::StartsWith;

class LocalStringMgrTest : public testing::Test {
protected:
    TestEngine engine;
    TestTexts texts;

    LocalStringMgrTest() {
        texts.set("Bag", "lost", "{0}을(를) 잃었습니다 {1}");
        texts.set("Bag", "empty", "");
    }
};

TEST_F(LocalStringMgrTest, ShowsWhatIsMissing) {
    LocalStringMgr::onMissing = nullptr;
    EXPECT_EQ(LocalStringMgr::getString("Bag", "Lost"), "{0}을(를) 잃었습니다 {1}");
    // Keys ignore case and come back in lower case, while categories are matched exactly: bag is
    // not Bag. An unknown key and an unknown category have different placeholders.
    EXPECT_EQ(LocalStringMgr::getString("Bag", "Found"), "Bag@found");
    EXPECT_EQ(LocalStringMgr::getString("bag", "Lost"), "<<bag>>#lost");
    // With true as third argument a miss is an absent Text. An empty text is present, so the two
    // can be told apart.
    EXPECT_TRUE(LocalStringMgr::getString("Bag", "Found", true).absent());
    EXPECT_TRUE(LocalStringMgr::getString("Bag", "Empty", true).present());
    EXPECT_TRUE(LocalStringMgr::hasString("Bag", "LOST"));
    EXPECT_FALSE(LocalStringMgr::hasString("bag", "lost"));
    EXPECT_EQ(LocalStringMgr::getStrings("Bag").size(), 2u);
    EXPECT_TRUE(LocalStringMgr::getStrings("bag").empty());

    const LogCapture log;
    // setString adds a key to a category that exists but makes no new category: the second call
    // just logs.
    LocalStringMgr::setString("Bag", "Found", LanguageType::English, "Found it");
    LocalStringMgr::setString("bag", "Found", LanguageType::English, "Found it");
    EXPECT_EQ(LocalStringMgr::getString("Bag", "found"), "Found it");
    EXPECT_THAT(log.lines(), ElementsAre("local string category bag is not exist"));
}

TEST_F(LocalStringMgrTest, FillsTheTextOfAKey) {
    // Until curFlag is Korean, 을(를) stays as written. Empty arguments leave the places unfilled.
    EXPECT_EQ(LocalStringMgr::getFormat("Bag", "lost", {"칼", 2}), "칼을(를) 잃었습니다 2");
    EXPECT_EQ(LocalStringMgr::getFormat("Bag", "lost", {}), "{0}을(를) 잃었습니다 {1}");
    EXPECT_EQ(LocalStringMgr::getFormat("Bag", "empty", {2}), "");
    EXPECT_TRUE(LocalStringMgr::getFormatAllowNull("Bag", "found", {2}).absent());
    LocalData::curFlag = LanguageType::Korean;
    EXPECT_EQ(LocalStringMgr::getFormat("Bag", "lost", {"칼", 2}), "칼을 잃었습니다 2");

    const LogCapture log; // a translator's mistake costs the text, not the window
    // Two places but one argument: {1} has no value, so the result starts with category and key
    // instead.
    EXPECT_THAT(LocalStringMgr::getFormat("Bag", "Lost", {"칼"}), StartsWith("Bag@Lost=>"));
    EXPECT_EQ(log.lines().size(), 1u);
}

TEST_F(LocalStringMgrTest, HasAFewTextsBeforeAllOthers) {
    const std::pair<LanguageType, std::string> cases[] = {
        {LanguageType::Korean, "5 MB를 추가 다운로드 합니다."},
        {LanguageType::Thai, "5 MB additional downloads."},
        {LanguageType::Japanese, "5 MBを追加ダウンロードします。"},
        {LanguageType::Spanish, "patchdownload"}};
    // Thai gets an English text, Spanish the key itself.
    for (const auto& [language, text] : cases) {
        LocalData::curFlag = language;
        EXPECT_EQ(LocalStringMgr::GetBuiltInMsg("patchdownload", {"5 MB"}), text);
    }
    EXPECT_EQ(LocalStringMgr::GetBuiltInMsg("other"), "other");
}

TEST_F(LocalStringMgrTest, SetsTheTextsOfTimes) {
    EXPECT_EQ(TimeStringUtil::fmtStr.remainToStart.dhstr, "starts in {0}d {1}h");
    EXPECT_EQ(TimeStringUtil::fmtStr.am, "AM");
}

class Sign : public Component, public LocalStringMgr::IInvalidate {
public:
    std::string failure;
    int changes = 0;
    bool isActive() const override { return running(); }
    void Invalidate() override {
        // Counted before the throw, so a failing redraw counts too.
        ++changes;
        if (!failure.empty()) throw InvalidOperationException(failure);
    }
};

TEST_F(LocalStringMgrTest, TellsWhoShowsTextsOfAnotherLanguage) {
    Sign* signs[4];
    for (Sign*& each : signs) {
        each = SceneObject::create("sign")->add<Sign>();
        LocalStringMgr::RegisterInvalidator(each);
        // Registered twice on purpose: signs[1] must still count 2 below, one for start and one
        // for the change of nation, not 4.
        LocalStringMgr::RegisterInvalidator(each);
    }
    // The sign registered first throws; signs[1] must be told all the same.
    signs[0]->failure = "broken";
    signs[2]->object()->setActive(false);
    LocalStringMgr::UnregisterInvalidator(signs[3]);
    const LogCapture log;
    LocalStringMgr::Instance->start(LocalStringMgr::Instance->DoInit({})); // redraws them too
    LocalData::onNationChanged(LanguageType::Korean);
    EXPECT_THAT(log.lines(), testing::Contains("broken"));
    EXPECT_EQ(signs[1]->changes, 2);
    EXPECT_EQ(signs[2]->changes + signs[3]->changes, 0);
}

TEST(IsHaveKorean, LooksForSyllables) {
    // 가 and 힣 are the first and last of the precomposed Hangul syllables; ㄱ is a lone letter
    // outside that range.
    for (const char* text : {"a가", "힣"}) EXPECT_TRUE(LocalStringMgr::IsHaveKorean(text)) << text;
    for (const char* text : {"", "Ann", "ㄱ", "漢"}) EXPECT_FALSE(LocalStringMgr::IsHaveKorean(text)) << text;
}

TEST(KoreanParticles, FollowTheLastSound) {
    // The last sound before the particle decides: 검 ends in a consonant and takes 을, 사과 in a vowel
    // and takes 를. 서울 takes 로 because its final consonant is ㄹ. Tags are skipped, 3 counts as it
    // is read aloud (삼), and after Latin letters both forms stay.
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
