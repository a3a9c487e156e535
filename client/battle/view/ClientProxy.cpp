/*
 * Gives battle views their shared defaults: a use that merely logs, ownership of the body, and a
 * common way out of the scene.
 */
#include "client/battle/view/ClientProxy.h"

#include "client/battle/presentation/character/Character.h"
#include "core/generic/Type.h"
#include "core/log/Logger.h"

namespace game {

// Defined here because deleting character_ needs the complete Character.
ClientProxy::ClientProxy() = default;
ClientProxy::~ClientProxy() = default;

void ClientProxy::operate(Monster&, SkillUseHandler&, int32_t, int32_t) {
    Logger::Warning("ClientProxy.Operate is not overriden. " + Type::named(typeid(*this)).name);
}

void ClientProxy::setCharacter(std::unique_ptr<Character> character) {
    character_ = std::move(character);
}

void ClientProxy::leaveScene() {
    object()->setActive(false);
    object()->destroy();
}

} // namespace game
