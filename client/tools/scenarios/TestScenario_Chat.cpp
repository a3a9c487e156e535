#include "client/tools/scenarios/TestScenarioBase.h"
#include "core/text/Utf16.h"
#include "messages/chat/Chat.h"

namespace game {

// Says every syllable that Korean letters can form, to see that all of them are written.
class TestScenario_Chat : public TestScenarioBase {
public:
    Routine DoTest(std::shared_ptr<Context>, std::shared_ptr<Config>) override {
        constexpr char32_t first = 0xAC00, last = 0xD7A3;
        constexpr int32_t most = 21; // in a message
        std::string text;
        int32_t count = 0;
        for (char32_t syllable = first; syllable <= last; ++syllable) {
            text += toUtf8(syllable);
            if (++count < most && syllable != last) continue;
            co_await SendChat(std::exchange(text, {}));
            count = 0;
        }
    }
    COMPONENT

private:
    Routine SendChat(std::string text) {
        NetMsg::ChatPublic request;
        request.msg = text;
        co_await Ask(request);
        co_await seconds(0.1);
    }
};
AUTHORED(TestScenario_Chat, TestScenarioBase)

} // namespace game
