/*
 * Keeps copies of the sample models in a function-local list, which exists whichever file's static
 * objects are constructed first.
 */
#include "tools/SampleAssets/SampleModel.h"

namespace game {

static std::vector<SampleModel>& list() {
    static std::vector<SampleModel> list;
    return list;
}

SampleModel::SampleModel(const char* path, Make make) : path(path), make(make) {
    list().push_back(*this);
}

const std::vector<SampleModel>& SampleModel::all() {
    return list();
}

} // namespace game
