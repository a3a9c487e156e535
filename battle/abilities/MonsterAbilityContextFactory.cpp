/*
 * Hands out ability contexts and keeps released ones in a pool for each thread, the latest
 * released being used first. A released context may be handed to someone else, so its former
 * holder must not go on using it.
 */
#include "battle/abilities/MonsterAbilityContextFactory.h"

#include <vector>

namespace game {

namespace {

thread_local std::vector<std::shared_ptr<MonsterAbilityContext>> pool;

} // namespace

std::shared_ptr<MonsterAbilityContext> MonsterAbilityContextFactory::Alloc(
    std::shared_ptr<MonsterInfo> info) {
    if (!info) return nullptr;
    std::shared_ptr<MonsterAbilityContext> context;
    if (pool.empty()) {
        context = std::make_shared<MonsterAbilityContext>();
    } else {
        context = std::move(pool.back());
        pool.pop_back();
    }
    // Release ignores a context whose flag is still set, so it could not return to the pool.
    context->SetDisposed(false);
    context->Init(std::move(info));
    return context;
}

void MonsterAbilityContextFactory::Release(const std::shared_ptr<MonsterAbilityContext>& context) {
    if (!context || context->IsDisposed()) return;
    // The flag also stops a second release, which would put the context into the pool twice and
    // give it to two holders.
    context->SetDisposed(true);
    pool.push_back(context);
}

void MonsterAbilityContext::Dispose() {
    // A context that no shared_ptr owns gives null here, and Release then does nothing.
    MonsterAbilityContextFactory::Release(weak_from_this().lock());
}

void MonsterAbilityContextFactory::Clear() {
    pool.clear();
}

} // namespace game
