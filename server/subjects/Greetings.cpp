/*
 * Reads the greetings through one shared ServerFile, and builds a specimen whose notices hold one
 * default entry.
 */
#include "server/subjects/Greetings.h"

#include "server/subjects/ServerFile.h"

namespace game {

static const ServerFile<Greetings> greetings;

Greetings Greetings::read() {
    return greetings.read();
}

Greetings Greetings::full() {
    Greetings full;
    full.notices.emplace_back();
    return full;
}

} // namespace game
