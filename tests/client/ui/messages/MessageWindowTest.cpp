/*
 * Checks the dialogs that stop the player with a message: the shared MessageWindow with its
 * buttons, prices and rewards, the login scene's own window, the notice and the progress display.
 * The tests open a window through a static Show call, let frames run so that input and removal
 * take effect, click or press Enter, and compare what the callback noted. MessageWindow has one
 * place, so a new Show pushes out the window before it, and much here pins down what becomes of
 * the answer then. Texts, templates and the reward hook are shared by the running program, so a
 * test that changes them decides what later Show calls see.
 */
#include "client/ui/messages/MessageWindow.h"

#include <gtest/gtest.h>

#include "client/app/sound/SoundPlayer.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/messages/LoginMessageWindow.h"
#include "client/ui/messages/NoticeWindow.h"
#include "client/ui/messages/ProgressWindow.h"
#include "engine/ui/TextInput.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PressKey.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

using Result = MessageWindowResultType;

// Gives each test its own engine, texts and list of answers. The texts keep a visible {0}, so a
// test can tell a filled placeholder, as in "full 3", from one that was left alone, as in "full
// {0}".
struct MessageWindowTest : testing::Test {
    TestEngine engine;
    TestTexts texts;
    std::vector<Result> answers;
    // Captures the fixture itself, so it may be handed to several windows in turn; they write into
    // one list, and an answer too many shows up there.
    const MessageWindowCallback noted = [this](Result answer) { answers.push_back(answer); };

    MessageWindowTest() {
        for (const std::string key :
             {"buy", "download", "first", "full", "leave", "new", "old", "once", "other", "reward", "sure"})
            texts.set("messagewindow", key, key + " {0}");
        texts.set("errormsgs", "known", "known {0}");
    }

    // Writes the visible buttons in the fixed order Ok, Yes, Other, No, Price and then the text.
    // The first four characters of an object's name are cut off, so "Btn_Ok" becomes "Ok"; a
    // button object with a name shorter than four characters would make substr throw.
    static std::string buttons(const MessageWindow& wnd) {
        std::string shown;
        for (const auto& each : {wnd.Btn_Ok, wnd.Btn_Yes, wnd.Btn_Other, wnd.Btn_No, wnd.Btn_Price}) {
            if (each->object()->active()) shown += each->object()->name.substr(4) + " ";
        }
        return shown + wnd.msgText->text;
    }
    // Takes a pointer to a member and looks the window up only after a frame has run, so the click
    // goes to the window that is current then and not to one that has been replaced.
    void click(Ref<Button> MessageWindow::*button) {
        engine.frames(1);
        engine.click(MessageWindow::GetMessageWindow()->*button);
        engine.frames(1);
    }
};

TEST_F(MessageWindowTest, EachFormHasItsButtonsAndText) {
    // More than a signed 32-bit number can hold, whose limit is 2,147,483,647.
    const PriceInfo price(RewardType::Gold, 3'000'000'000);
    StorePriceInfo storePrice;
    storePrice.paymentType = RewardType::Crystal;
    storePrice.price = 1500;
    // The functions run one after the other in the loop below, not while the table is built.
    // "lost" was never set under "errormsgs", so that case expects the general sentence in place
    // of the key.
    const std::pair<std::function<MessageWindow*()>, const char*> cases[] = {
        {[] { return MessageWindow::ShowNotice("full"); }, "Ok full {0}"},
        {[] { return MessageWindow::ShowOk("full", {}, {3}); }, "Ok full 3"},
        {[] { return MessageWindow::ShowOk("errormsgs", "known", {}, {3}); }, "Ok known 3"},
        {[] { return MessageWindow::ShowOk("errormsgs", "lost", {}, {3}); }, "Ok Something went wrong."},
        {[] { return MessageWindow::ShowOkMsg("as it is {0}"); }, "Ok as it is {0}"},
        {[] { return MessageWindow::ShowYesNo("leave", {}, {"now"}); }, "Yes No leave now"},
        {[] { return MessageWindow::ShowYesOtherNo("leave", {}, "Later"); }, "Yes Other No leave {0}"},
        {[&] { return MessageWindow::ShowPriceYesNo(price, "buy", {}); }, "Price buy {0}"},
        {[&] { return MessageWindow::ShowPriceYesNo(storePrice, "buy", {}); }, "No Price buy {0}"},
    };
    for (const auto& [show, expected] : cases) EXPECT_EQ(buttons(*show()), expected);
    // Nine windows were asked for without a frame between them. After one frame a single one may
    // be left, and it is that of the last case, whose price of 1500 is shown with its thousands
    // separated.
    engine.frames(1);
    EXPECT_EQ(Scenes::all<MessageWindow>().size(), 1u);
    EXPECT_EQ(MessageWindow::GetMessageWindow()->price->object()->getInTree<Label>()->text, "1,500 Crystals");
}

TEST_F(MessageWindowTest, OnlyItsOwnAnswerCalls) {
    // The close button has no answer of its own: it counts as No.
    const std::pair<Ref<Button> MessageWindow::*, Result> cases[] = {
        {&MessageWindow::Btn_Yes, Result::Yes},
        {&MessageWindow::Btn_Other, Result::Other},
        {&MessageWindow::Btn_No, Result::No},
        {&MessageWindow::Btn_Close, Result::No}};
    for (const auto& [button, answer] : cases) {
        answers.clear();
        // Uses the same callback as the window that replaces it. If being pushed out counted as an
        // answer, the list would hold two entries after the click and not one.
        MessageWindow::ShowYesNo("old", noted); // its place is taken
        MessageWindow::ShowYesOtherNo("new", noted, "Later");
        click(button);
        EXPECT_EQ(answers, std::vector{answer});
        EXPECT_FALSE(MessageWindow::isMessageWindowActive());
    }
    // The callback opens a window while the first is still handling its click. Closing the first
    // must not take the new one along, so "buy" has to be there once the frames in click() have
    // passed.
    MessageWindow::ShowYesNo("first", [this](Result) { MessageWindow::ShowYesNo("buy", noted); });
    click(&MessageWindow::Btn_Yes); // its answer asks again
    EXPECT_EQ(MessageWindow::GetMessageWindow()->msgText->text, "buy {0}");

    answers.clear();
    auto* wnd = MessageWindow::ShowYesNo("once", noted);
    // Both calls come without a frame between them, so the window cannot rely on its removal to
    // ward off the second; it has to remember that it has answered.
    wnd->OnYes();
    wnd->OnYes(); // a second finger in the same frame
    EXPECT_EQ(answers.size(), 1u);
}

TEST_F(MessageWindowTest, TheEnterKeyGivesTheMainAnswerToWhatIsOnTop) {
    const auto press = [this] {
        pressKey(Key::enter);
        engine.frames(1);
    };
    MessageWindow::ShowYesNo("leave", noted);
    // Lies over the question, so the first Enter is spent on the notice and leaves the answers
    // empty. Only the second Enter reaches the question and gives Yes.
    NoticeWindow::Show("first this");
    engine.frames(1);
    press();
    EXPECT_TRUE(answers.empty());
    press();
    EXPECT_EQ(answers, std::vector{Result::Yes});
}

TEST_F(MessageWindowTest, ANewLineInALetterIsNoAnswer) {
    auto& letter = SceneObject::create("letter", engine.canvas())->need<TextInput>();
    letter.multiLine = true;
    // The field is being edited while the question is up, so Enter belongs to the field: it
    // becomes a line break in the text and must not also press Yes.
    letter.edit();
    MessageWindow::ShowYesNo("leave", noted);
    engine.frames(20);
    pressKey(Key::enter);
    engine.frames(1);
    EXPECT_TRUE(answers.empty());
    EXPECT_EQ(letter.text(), "\n");
}

TEST_F(MessageWindowTest, AsksOnlyWhereItIsWanted) {
    int done = 0;
    // With false there is no question, and the action runs before the call returns. With true it
    // waits: No leaves the count at 1, Yes raises it to 2.
    MessageWindow::ShowConfirmWindowIf(false, "sure", [&] { ++done; });
    EXPECT_EQ(done, 1);
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());
    MessageWindow::ShowConfirmWindowIf(true, "sure", [&] { ++done; });
    click(&MessageWindow::Btn_No);
    EXPECT_EQ(done, 1);
    MessageWindow::ShowConfirmWindowIf(true, "sure", [&] { ++done; });
    click(&MessageWindow::Btn_Yes);
    EXPECT_EQ(done, 2);
}

// Holds the list by reference across the wait, so the list must outlive the routine; the fixture's
// own list does. The flag is passed by value and is kept with the routine.
Routine confirm(bool ask, std::vector<Result>& answers) {
    const Result answer = co_await MessageWindow::ShowConfirmWindowIfAsync(ask, "download");
    answers.push_back(answer);
}

TEST_F(MessageWindowTest, AConfirmationThatGoesAwayUnansweredIsNo) {
    auto* asker = SceneObject::create("asker")->add<Component>();
    asker->start(confirm(false, answers));
    // No frame has run since the start: without a question the routine goes through to its end at
    // once, and the answer is Yes.
    EXPECT_EQ(answers, std::vector{Result::Yes});
    // Three of the five ways press no button. A waiting routine still has to be told No then, or
    // it would hang for good; a plain callback, by contrast, hears nothing when its window is
    // replaced.
    const std::pair<std::function<void()>, Result> cases[] = {
        {[&] { click(&MessageWindow::Btn_Yes); }, Result::Yes},
        {[&] { click(&MessageWindow::Btn_No); }, Result::No},
        {[] { MessageWindow::GetMessageWindow()->Close(); }, Result::No}, // the back key
        {[] { MessageWindow::CloseWnd(); }, Result::No},
        {[] { MessageWindow::ShowOk("other"); }, Result::No}};
    for (const auto& [act, answer] : cases) {
        answers.clear();
        asker->start(confirm(true, answers));
        engine.frames(2);
        EXPECT_TRUE(answers.empty());
        act();
        engine.frames(2);
        EXPECT_EQ(answers, std::vector{answer});
    }

    const LogCapture log;
    // Names a part that does not exist, so the window cannot be built. The waiting routine must
    // get No at once, so that a broken template never passes for consent, and the plain call
    // returns null, which its callers have to expect.
    Templates::addFile("ui/MessageWindow", "MessageWindow: NoSuchPart");
    answers.clear();
    asker->start(confirm(true, answers));
    EXPECT_EQ(answers, std::vector{Result::No}) << "it cannot be shown";
    EXPECT_EQ(MessageWindow::ShowPriceYesNo(PriceInfo(), "buy", {}), nullptr);
    EXPECT_EQ(log.lines().empty(), false);
}

TEST_F(MessageWindowTest, ShowsPointsInTheWidgetThatThereIs) {
    auto* wnd = MessageWindow::ShowOk("reward");
    // Lets a frame pass before it reads the labels, so the list is the settled one after a call to
    // SetRewards.
    const auto shown = [&] {
        engine.frames(1);
        std::vector<std::string> all;
        for (Label* each : wnd->rewardGrid->object()->allInTree<Label>()) all.push_back(each->text);
        return all;
    };
    const std::vector<PointElem> points{{RewardType::Gold, 1500}, {RewardType::Crystal, 2}};
    wnd->SetRewards(points);
    EXPECT_EQ(shown(), (std::vector<std::string>{"Gold x1,500", "Crystals x2"}));
    wnd->SetRewards({});
    EXPECT_EQ(shown().size(), 2u) << "no list changes nothing";

    // The hook is static and would stay replaced for the tests that follow, so the old one is kept
    // and put back below. The checks between are EXPECT and not ASSERT, which would leave the test
    // before that happens.
    const auto plain = std::exchange(
        MessageWindow::addPoint, [](SceneObject& grid, const PointElem& point, int32_t pointType) {
            SceneObject::create("icon", &grid)->need<Label>().setText(toText(point.point + pointType));
        });
    // The 1 is handed on to the hook as pointType, which adds it to the amount: 1500 becomes 1501
    // and 2 becomes 3. Two entries again, so the earlier ones have been replaced and not added to.
    wnd->SetRewards(points, 1);
    EXPECT_EQ(shown(), (std::vector<std::string>{"1501", "3"}));
    MessageWindow::addPoint = plain;
}

TEST_F(MessageWindowTest, KeepsItsButtonsOnTheScreen) {
    Folders::program = sampleDataDir().parent_path(); // its template
    // Tries the two things that make the window grow, its text and its rewards. Two frames go by
    // before the button is measured, and both its edges must lie between 0 and the height of the
    // screen.
    const auto buttonIsThere = [this](const char* text, std::size_t rewards) {
        auto* wnd = MessageWindow::ShowOkMsg(text, noted);
        wnd->SetRewards(std::vector<PointElem>(rewards, {RewardType::Gold, 1}));
        engine.frames(2);
        const Rect& button = Rect::of(*wnd->Btn_Ok->object());
        return button.min().y >= 0 && button.max().y <= static_cast<float>(Screen::height());
    };
    std::string lines;
    for (int i = 0; i < 60; ++i) lines += "A long story\n";
    EXPECT_TRUE(buttonIsThere(lines.c_str(), 0));
    EXPECT_TRUE(buttonIsThere("Well done", 60));
    // Two windows were shown with the same callback; the first was replaced unanswered, so one
    // click makes one answer.
    click(&MessageWindow::Btn_Ok);
    EXPECT_EQ(answers.size(), 1u);
}

// --- The others ---

TEST_F(MessageWindowTest, TheLoginSceneHasItsOwn) {
    auto* wnd = Templates::make<LoginMessageWindow>("LoginMessageWindow", engine.canvas());
    std::vector<bool> heard;
    const auto note = [&](bool yes) { heard.push_back(yes); };
    wnd->ShowError("lost", note);
    EXPECT_EQ(wnd->msgText->text, "You could not be signed in.\n<size=16>lost</size>");
    EXPECT_EQ(wnd->txtTitle->text, "Notice");
    EXPECT_FALSE(wnd->Btn_Yes->object()->active());
    engine.frames(1);
    engine.click(wnd->Btn_Ok);
    EXPECT_FALSE(wnd->object()->active());

    // Takes away the source of texts, so the "Yes" expected next can only come from the window's
    // side and not from the string manager.
    LocalStringMgr::Instance->object()->destroyNow(); // before any text is there
    wnd->ShowYesNo("loginmessagewindow.yes", note);
    EXPECT_EQ(wnd->msgText->text, "Yes");
    engine.frames(1);
    engine.click(wnd->Btn_Close);
    // Ok was heard as true and the close button as false, in the order of the clicks.
    EXPECT_EQ(heard, (std::vector{true, false}));
}

TEST_F(MessageWindowTest, ANoticeWaitsForNobody) {
    // The callbacks add 1 and 10, so the sum tells which of them ran. The second notice comes
    // while the first is open: it neither changes the label nor waits its turn, and its callback
    // is not called. Once closed, the same window serves the third.
    int closed = 0;
    NoticeWindow::Show("first", [&] { ++closed; });
    NoticeWindow::Show("second", [&] { closed += 10; });
    auto* notice = Scenes::find<NoticeWindow>();
    EXPECT_EQ(notice->Notice_Label->text, "first");
    engine.frames(1);
    engine.click(notice->Btn_Ok);
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(notice->IsActive());
    NoticeWindow::Show("third");
    EXPECT_EQ(notice->Notice_Label->text, "third");
}

TEST_F(MessageWindowTest, AProgressIsSeenOnlyWhereATemplateHasOne) {
    ProgressWindow::Show("sign in");
    EXPECT_FALSE(Scenes::find<ProgressWindow>()->IsActive());
    // Removed at once, so that the next Show has to build the window anew and finds the template
    // added below.
    Scenes::find<ProgressWindow>()->object()->destroyNow();

    Templates::addFile("UI/ProgressWindow",
                       "ProgressWindow: ProgressWindow\n  activeWnd: Label\n    text wait\n");
    // Without a text the label keeps the "wait" of its template.
    ProgressWindow::Show();
    auto* progress = Scenes::find<ProgressWindow>();
    const Ref<Label> text = progress->object()->getInTree<Label>();
    EXPECT_EQ(text->text, "wait");
    ProgressWindow::Show("sign in");
    EXPECT_EQ(text->text, "sign in");
    ProgressWindow::Hide();
    EXPECT_FALSE(progress->IsActive());
    engine.frames(1);
    // The reference turns empty when its label is destroyed: Hide switches the window off at once,
    // and a frame later it is gone.
    EXPECT_FALSE(text);
}

} // namespace
} // namespace game
