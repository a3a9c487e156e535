/*
 * Composes WHERE clauses from column comparisons, keeping text and bound values in step.
 */
#include "records/base/RowCondition.h"

namespace game {

namespace {

RowCondition join(const RowCondition& a, const char* word, const RowCondition& b) {
    RowCondition both{a.text + word + b.text, a.values};
    // The values of b follow those of a, as their "?" do in the text.
    both.values.insert(both.values.end(), b.values.begin(), b.values.end());
    return both;
}

} // namespace

RowCondition operator&&(const RowCondition& a, const RowCondition& b) {
    return join(a, " AND ", b);
}

RowCondition operator||(const RowCondition& a, const RowCondition& b) {
    RowCondition either = join(a, " OR ", b);
    // AND binds tighter than OR, so without brackets a later AND would take only one side.
    either.text = "(" + either.text + ")";
    return either;
}

RowCondition Column::compare(const char* comparison, const DbValue& value) const {
    return {name_ + std::string(comparison), {value}};
}

} // namespace game
