/*
 * Lends the string to the Text overload, then moves the result back.
 */
#include "sync/ISynchronizer.h"

namespace game {

void ISynchronizer::sync(const char* key, std::string& value) {
    Text text = std::move(value);
    sync(key, text);
    value = std::move(text.edit());
}

} // namespace game
