#pragma once

namespace game {

class Component;

// What players are told of a field when they come there: first what the operators have to say, then its
// tutorial and its guides. It comes for as long as the listener lives.
void tellOfFields(Component& listener);

} // namespace game
