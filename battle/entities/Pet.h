#pragma once

#include "battle/entities/FieldObjectProxies.h"
#include "battle/monsters/Monster.h"

namespace game {

class PetSchema;

// A unit with a second view, that of the pet, beside its view as a unit.
class Pet : public Monster {
public:
    using Monster::getProxy;
    using Monster::init;
    using Monster::Monster;
    using Monster::setProxy;

    std::shared_ptr<IPetProxy> getProxy() const { return petProxy_; }
    void setProxy(std::shared_ptr<IPetProxy> proxy) { petProxy_ = std::move(proxy); }
    // Takes over the pet's record and its owner, for the host's kinds of pets. Does nothing here.
    void init(const PetSchema* /*info*/, Monster* /*owner*/) {}

private:
    std::shared_ptr<IPetProxy> petProxy_;
};

} // namespace game
