#pragma once

#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "sync/ISynchronizer.h"

namespace game {

// Visits a list of rows. Absent ones, which a damaged message may hold, are left out when it is read: whoever
// walks the list finds a row in every place.
template <class T>
void syncRows(ISynchronizer& s, const char* key, std::vector<std::shared_ptr<T>>& rows) {
    s.sync(key, rows);
    if (s.reading()) std::erase(rows, nullptr);
}
template <class T>
void syncRows(ISynchronizer& s, const char* key, List<std::shared_ptr<T>>& rows) {
    s.sync(key, rows);
    if (s.reading() && rows.present()) std::erase(rows.edit(), nullptr);
}

} // namespace game
