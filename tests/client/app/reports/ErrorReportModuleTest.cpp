/*
 * Runs the error reporting modules against a local web server whose address stands in the status
 * file, and reads what arrives there. One test goes through the window as a player would, from the
 * touch that opens it to the toast that tells the outcome. Another lets ErrorLineChecker guards
 * report by themselves, and the last drives RedmineReporter directly, without the modules'
 * settings. The reply status is a field of the fixture, so a test can make the server refuse
 * halfway. The manager flag and the photographer are static state that has to be put back.
 */
#include "client/app/reports/ErrorReportModule.h"

#include <gmock/gmock.h>

#include "client/app/log/LogWriter.h"
#include "client/app/modules/ModuleManager.h"
#include "client/app/reports/ErrorLineChecker.h"
#include "client/app/reports/ErrorReportUI.h"
#include "client/app/reports/RedmineReporter.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/net/session/Session.h"
#include "client/ui/windows/WindowManager.h"
#include "engine/device/Input.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"
#include "tests/support/client/Told.h"
#include "tests/support/login/StatusFile.h"
#include "tests/support/web/TestWebServer.h"

namespace game {
namespace {

using testing::HasSubstr;
using testing::Not;

class ErrorReportModuleTest : public testing::Test {
protected:
    // The members exist before this body runs, so the server already has an address to put into
    // RedmineUrl. The status is written before VersionCheckModule starts, and ErrorReportModule
    // comes last, after the modules for status and log.
    ErrorReportModuleTest() {
        writeStatus(R"({"ServerInfo": {"ServerState": {"State": "Normal"}, "RedmineUrl": ")" +
                    server.address() + R"("}})");
        scene->start(ModuleManager::AddModule<VersionCheckModule>());
        scene->start(ModuleManager::AddModule<LogWriter>());
        scene->start(ModuleManager::AddModule<ErrorReportModule>());
    }
    // The manager flag belongs to Session and not to the fixture, so it would otherwise carry over
    // into the next test.
    ~ErrorReportModuleTest() override { Session::SetManager(false); }

    // Their bodies, once that many have come.
    std::vector<std::string> reports(std::size_t count) {
        // Waits for the expected number and then runs five more frames, so that a surplus report
        // has time to arrive and makes a count of the result fail.
        engine.soon([&] { return server.requests().size() >= count; });
        engine.frames(5);
        std::vector<std::string> bodies;
        for (const auto& each : server.requests()) bodies.push_back(each.body);
        return bodies;
    }

    bool tells(const std::string& text) {
        // Polls over frames, because the toast appears only after the reply has come back through
        // the engine.
        return engine.soon([&] { return toast() == text; });
    }

    // Declared before the server, whose handler reads it for each request. It therefore exists as
    // long as the handler can run, and a new value holds from the next request on.
    int status = 200;
    const LogCapture log;
    // Uploads under /files get the token t3, which the tracker test finds again in the issue.
    // Other paths get an empty body, and both kinds share the current status.
    TestWebServer server{[this](const TestWebServer::Request& request) {
        return TestWebServer::Reply{
            request.path.starts_with("/files") ? R"({"upload": {"id": 3, "token": "t3"}})" : "", status};
    }};
    TestEngine engine;
    const TestTexts texts;
    Component* scene = SceneObject::create("scene")->add<Component>();
};

TEST_F(ErrorReportModuleTest, SendsWhatSomebodyWrites) {
    // Supplies a small picture in place of a real screen, which gives the report its
    // screenshot.jpg part.
    Screen::photographer = [] { return Picture(8, 8); };
    // Four fingers held down together are the gesture. It has no effect until the session belongs
    // to a manager, though the fingers stay where they are.
    for (int64_t finger = 1; finger <= 4; ++finger) Input::touch(finger, {100, 100});
    engine.frames(2);
    EXPECT_FALSE(ErrorReportUI::isOpen()) << "only game masters do it so";
    Session::SetManager(true);
    engine.frames(2);
    ASSERT_TRUE(ErrorReportUI::isOpen());
    Input::releaseAll();
    Session::SetManager(false);
    // Asking for the window while it is open must not make a second one.
    WindowManager::reportingBug();
    EXPECT_EQ(Scenes::all<ErrorReportUI>().size(), 1u);

    auto* window = Scenes::find<ErrorReportUI>();
    EXPECT_EQ(window->reporterName->text(), "NotLoggedIn");
    engine.click(window->Btn_Report);
    engine.frames(2);
    EXPECT_TRUE(ErrorReportUI::isOpen()) << "it has no subject";
    window->subject->setText("The door is stuck");
    window->desc->setText("I pushed.");
    engine.click(window->Btn_Report);
    const std::string body = reports(1).at(0);
    EXPECT_TRUE(engine.soon([] { return !ErrorReportUI::isOpen(); }));
    // Each part of the multipart body has its name, an empty line and then the value, so these
    // texts tie a value to its field. The description is followed by a block of details that
    // starts with a brace.
    for (const char* part : {"name=\"isManager\"\r\n\r\nFalse", "name=\"reporter\"\r\n\r\nNotLoggedIn",
                             "name=\"subject\"\r\n\r\nThe door is stuck", "I pushed. \n\n {",
                             "\"teamid\": \"<nullteam>\"", "filename=\"screenshot.jpg\""}) {
        EXPECT_THAT(body, HasSubstr(part));
    }
    EXPECT_THAT(body, Not(HasSubstr("deepLog"))) << "it is empty";
    EXPECT_TRUE(tells("Thank you. The developers have your report."));
    // The lambda is held in a static, so it is taken out again once the first report is through.
    Screen::photographer = nullptr;

    // From here on the same server answers with an error, and the player must be told of the
    // failure instead of being thanked.
    status = 500;
    ErrorReportModule::ShowReportUI();
    window = Scenes::find<ErrorReportUI>();
    window->subject->setText("Still stuck");
    engine.frames(1);
    engine.click(window->Btn_Report);
    EXPECT_TRUE(tells("Your report could not be sent."));
}

TEST_F(ErrorReportModuleTest, CodeReportsEachImpossibleStateOnce) {
    // The guard lives for one call of work, so its destructor has run before the next step begins.
    // A guard that ends without Complete counts as a failure at its last checkpoint.
    const auto work = [](const std::function<void(ErrorLineChecker&)>& step) {
        ErrorLineChecker guard("Harvest", "onFrame", "7");
        step(guard);
    };
    // Six guards give two reports: Complete gives none, and the second round repeats states that
    // were already reported. The guard with the null target yields one report, not a further one
    // for ending early.
    for (int i = 0; i < 2; ++i) {
        work([](ErrorLineChecker& guard) { guard.Complete(); });
        work([](ErrorLineChecker& guard) { guard.Check(3); });
        work([](ErrorLineChecker& guard) { guard.Check("target", Ref<SceneObject>()); });
    }
    const auto bodies = reports(2);
    ASSERT_EQ(bodies.size(), 2);
    // Joined so that the test does not depend on which report arrives first.
    const std::string both = bodies[0] + bodies[1];
    EXPECT_THAT(both, HasSubstr("name=\"subject\"\r\n\r\nHarvest.onFrame 7\r\n"));
    EXPECT_THAT(both, HasSubstr("unhandled exception  checkpoint : 3\n\nStacktrace"));
    EXPECT_THAT(both, HasSubstr("obj is null: target\n\nStacktrace"));
}

TEST_F(ErrorReportModuleTest, SpeaksWithATracker) {
    ErrorReportSetting setting;
    setting.uploadUrl = server.address() + "/issues.json";
    setting.uploadFileUrlFmt = server.address() + "/files?filename={0}";
    setting.apikey = "key";
    setting.projectId = "7";
    ReportDocument doc;
    doc.reporterName = "Mia";
    doc.subject = "Stuck";
    doc.screenShot = "jpeg";
    // The first attachment goes out as an archive named my log.zip, with the space encoded as %20
    // in the address. The second is empty and is left out, so there are three requests:
    // screenshot, archive and issue.
    doc.attachments = {{"my log.txt", "lines"}, {"none.txt", ""}};
    bool over = false;
    scene->start(RedmineReporter::DoReportRoutine(setting, doc, [&] { over = true; }));
    EXPECT_TRUE(engine.soon([&] { return over; }));
    const auto requests = server.requests();
    ASSERT_EQ(requests.size(), 3);
    EXPECT_EQ(requests[0].path, "/files?filename=screenshot.jpg");
    EXPECT_EQ(requests[1].path, "/files?filename=my%20log.zip");
    // These four bytes open a ZIP archive, so the log was really packed and not just renamed.
    EXPECT_EQ(requests[1].body.substr(0, 4), "PK\x03\x04");
    EXPECT_EQ(requests[2].headers.at("x-redmine-api-key"), "key");
    // The issue goes last because it needs the tokens of the uploads. Its subject is made of the
    // subject and the reporter's name, Stuck and Mia.
    EXPECT_EQ(
        requests[2].body,
        R"({"issue":{"project_id":"7","subject":"Stuck - Mia","description":"","priority_id":1,"uploads":)"
        R"([{"token":"t3","filename":"screenshot.jpg","content_type":"image/jpeg"},)"
        R"({"token":"t3","filename":"my log.zip","content_type":"application/zip"}]}})");
    // The key travels in a request header and must not show up in the log.
    EXPECT_THAT(log.lines(), Not(testing::Contains(HasSubstr("key"))));
}

} // namespace
} // namespace game
