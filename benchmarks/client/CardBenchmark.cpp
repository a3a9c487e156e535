/*
 * Times two uses of AvatarManager: asking for one card when 1,000 have been put in, and handing in
 * one card while 500 views are set to ids of their own. Both call StaticInit before they put
 * anything into the manager's static state, and destroy their canvas once the timed loop is over.
 */
#include <benchmark/benchmark.h>

#include "client/net/stores/AvatarManager.h"
#include "client/widgets/avatars/AvatarWidgetBase.h"
#include "engine/objects/SceneObject.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {
namespace {

// Views that only count what they are told.
class CountingView : public AvatarWidgetBase {
public:
    int32_t count = 0;
    void SetAvatarInfo(const std::shared_ptr<AvatarGuildSchema>&) override { ++count; }
    void ClearAvatarInfo(bool) override {}
    void SetTeamName(const std::string&) override {}
};

std::shared_ptr<AvatarGuildSchema> cardOf(uint64_t teamId) {
    auto card = std::make_shared<AvatarGuildSchema>();
    card->teamId = teamId;
    return card;
}

void CachedCard(benchmark::State& state) {
    const Ref<SceneObject> canvas = SceneObject::create("canvas");
    AvatarManager::StaticInit();
    for (uint64_t id = 1; id <= 1000; ++id) AvatarManager::UpdateAvatar(cardOf(id));
    int64_t count = 0;
    // Adding 1 makes each call of the callback change the sum, even for a card whose level is 0.
    const AvatarManager::Callback callback = [&](uint64_t, const auto& card) { count += card->level + 1; };
    for (auto _ : state) AvatarManager::Get(500, canvas.get(), callback);
    benchmark::DoNotOptimize(count);
    canvas->destroy();
}
BENCHMARK(CachedCard);

// Tells a new card to 500 views, each of which shows another player.
void NewCardTo500Views(benchmark::State& state) {
    const Ref<SceneObject> canvas = SceneObject::create("canvas");
    AvatarManager::StaticInit();
    for (uint64_t id = 1; id <= 500; ++id)
        SceneObject::create("view", canvas.get())->add<CountingView>()->Set(id);
    // Made once outside the loop, so that no pass pays for the allocation; 250 is one of the ids 1
    // to 500 set above.
    const auto card = cardOf(250);
    for (auto _ : state) AvatarManager::arrived(250, card);
    canvas->destroy();
}
BENCHMARK(NewCardTo500Views);

} // namespace
} // namespace game
