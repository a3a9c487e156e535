#pragma once

#include <cstdint>
#include <string>

#include "client/app/modules/TaskToken.h"
#include "core/values/RaceType.h"
#include "engine/loop/Task.h"

namespace game {

class FieldData;

// Brings the client up for battles that this program decides by itself, without a server and a sign-in. What
// it sets holds for the whole process.
namespace OfflineClient {

// The battle's clock goes by the frames, so battles take as long as they are given on any machine.
void begin();
// Whatever a client has once it is signed in. False when a module has failed; the modules tell why.
Task<bool> addModules(TaskToken taskToken);

// Puts a bare ground in the place of that open field: nobody lives there, and players meet no other ones.
// Throws when there is no such field.
const FieldData& addGround(const std::string& fieldId);

struct Character {
    RaceType race;
    int32_t level = 1;
    std::string petType, vehicleType; // that it has chosen, empty for none
};
// A new character that has done all tutorials becomes the player's.
void signIn(const Character& character);

} // namespace OfflineClient
} // namespace game
