/*
 * Compiles the row storage once for the common key types and keeps the null-key throw out of the
 * template.
 */
#include "data/framework/KeyedRows.h"

#include "core/generic/Exception.h"

namespace game {

void throwNullKey() {
    throw ArgumentException("Value cannot be null.");
}

template class KeyedRows<std::string>;
template class KeyedRows<int32_t>;
template class KeyedRows<ItemType>;
template class KeyedRows<RaceType>;

} // namespace game
