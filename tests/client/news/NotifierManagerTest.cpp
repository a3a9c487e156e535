#include "client/news/NotifierManager.h"

#include "client/ui/windows/WidgetBase.h"
#include "engine/templates/Authored.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

struct Waiting : Notifier {
    explicit Waiting(int& count) : count(count) {}
    int32_t check() override { return ++checks, count; }
    int& count;
    inline static int checks = 0;
};

class Badge : public WidgetBase {
public:
    int drawn = 0;
    void Invalidate() override { ++drawn; }
    COMPONENT
};
AUTHORED(Badge, WidgetBase)

TEST(NotifierManager, CountsOnceForAllThatWasNotified) {
    TestClient client;
    NotifierManager::Clear();
    int mails = 2, chats = 1;
    NotifierManager::RegisterSource(NotifyType::Mail, std::make_unique<Waiting>(mails));
    NotifierManager::RegisterSource(NotifyType::Chat, std::make_unique<Waiting>(chats));
    auto* gone = client.canvas()->add<Badge>();
    auto* badge = SceneObject::create("badge", client.canvas())->add<Badge>();
    const std::vector types{NotifyType::Mail, NotifyType::Chat};
    for (const NotifyType type : types) NotifierManager::RegisterWidget(type, badge);
    NotifierManager::RegisterWidget(NotifyType::Mail, gone);

    NotifierManager::Notify(NotifyType::Mail);
    NotifierManager::Notify(NotifyType::Mail);
    EXPECT_EQ(NotifierManager::check(types), 0) << "not before the update";
    NotifierManager::Update();
    EXPECT_TRUE(Waiting::checks == 1 && badge->drawn == 1 && gone->drawn == 1);
    EXPECT_EQ(NotifierManager::check(types), 2);

    mails = 0;
    SceneObject::create("other");
    NotifierManager::CheckAll();
    NotifierManager::Update();
    NotifierManager::Update(); // nothing is new
    EXPECT_TRUE(Waiting::checks == 3 && badge->drawn == 2);
    EXPECT_EQ(NotifierManager::check(types), 1);
    Session::instance()->teamInfo = nullptr;
    EXPECT_EQ(NotifierManager::check(types), 0);
    NotifierManager::Clear();
}

} // namespace
} // namespace game
