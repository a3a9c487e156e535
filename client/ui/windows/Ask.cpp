#include "client/ui/windows/Ask.h"

namespace game {

internal::Waiting internal::waitAnew(std::vector<std::weak_ptr<Ref<Component>>>& all, Component* who) {
    std::erase_if(all, [who](const auto& each) {
        const Waiting earlier = each.lock();
        if (earlier && *earlier == who) *earlier = nullptr;
        return !earlier || !*earlier;
    });
    const auto waiting = std::make_shared<Ref<Component>>(who);
    all.push_back(waiting);
    return waiting;
}

} // namespace game
