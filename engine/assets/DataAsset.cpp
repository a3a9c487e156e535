/*
 * Fills a data asset from template text: `set` parses it and passes the first root to setRecord,
 * with a callback that leads to the asset's own authored().
 */
#include "engine/assets/DataAsset.h"

#include "core/text/Format.h"
#include "engine/templates/FieldSetter.h"

namespace game {

void DataAsset::set(const std::string& text) {
    const TemplateText file(text);
    int32_t line = 0;
    const auto visit = [](void* data, Authored& visitor) {
        static_cast<DataAsset*>(data)->authored(visitor);
    };
    try {
        setRecord({this, visit}, file.roots()[0], line);
    } catch (const std::exception& e) {
        throw FormatException(format("line {0}: {1}", line, e.what()));
    }
}

} // namespace game
