#pragma once

#include "core/containers/ContainerAggregates.h"

namespace game::CloneHelper {

// A copy made by the record's own Clone(); none gives none. Throws InvalidCastException when the copy is no
// T.
template <class T>
std::shared_ptr<T> SafeClone(const std::shared_ptr<T>& src) {
    static_assert(
        requires { src->Clone(); }, "the record must offer Clone()");
    return internal::cloneElement(src);
}

// See ContainerExtention::Clone. An absent list gives an absent one.
template <class T>
List<T> SafeClone(const List<T>& src) {
    return ContainerExtention::Clone(src);
}

} // namespace game::CloneHelper
