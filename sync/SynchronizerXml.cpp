#include "sync/SynchronizerXml.h"

#include "core/assets/AssetPath.h"
#include "core/ids/GridPos.h"
#include "core/math/Vector3.h"
#include "core/text/StringExtention.h"
#include "core/time/DateTimeOffset.h"
#include "core/values/RaceType.h"
#include "core/values/Tuple2.h"
#include "core/values/Vec3.h"
#include "sync/XmlElement.h"

namespace game {

namespace {

template <class T>
std::string textOf(const T& value) {
    if constexpr (std::derived_from<T, AssetPath>) {
        return value.path();
    } else {
        return toText(value);
    }
}
std::string textOf(const DateTimeOffset& value) {
    const int32_t offset = std::abs(value.offsetMinutes);
    return value.text("yyyy-MM-dd HH:mm:ss") +
           format(" {0}{1:D2}:{2:D2}", value.offsetMinutes < 0 ? "-" : "+", offset / 60, offset % 60);
}

template <class T>
std::string textOf(const Maybe<T>& value) {
    return value.present() ? textOf(value.get()) : std::string();
}
template <class T>
std::string textOf(const List<T>& values) {
    return StringExtention::JoinStr(values, ";");
}
std::string textOf(const Maybe<HashSet<int32_t>>& values) {
    return StringExtention::JoinStr(values, ";");
}

template <class T>
constexpr bool isDictionary = false;
template <class K, class V>
constexpr bool isDictionary<Maybe<Dictionary<K, V>>> = true;

} // namespace

SynchronizerXml::SynchronizerXml(XmlElement& elem) : elem_(elem) {}
SynchronizerXml::~SynchronizerXml() = default;

template <class T>
void SynchronizerXml::transfer(const char* key, const T& value) {
    if constexpr (!isDictionary<T>) elem_.SetAttribute(key, textOf(value));
}

} // namespace game
