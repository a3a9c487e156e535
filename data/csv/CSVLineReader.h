#pragma once

#include <concepts>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/generic/EnumUtil.h"
#include "core/math/Vector3.h"
#include "core/values/Amount.h"
#include "core/values/Duration.h"
#include "core/values/RaceType.h"
#include "core/values/Tuple2.h"
#include "core/values/Vec3.h"
#include "data/csv/ITableLineData.h"

namespace game {

class BonusAbility;
class CameraShake;
class DefaultMeshes;
class EffectDataOld;
class EquipInfo;
class ItemBuffOpInfo;
class SkillBuffUnit;
struct CameraEffectData;
struct DateTimeOffset;

// Reads the cells of one table line in their order, a short call for each:
//
//     name = reader.ParseString();
//     grade = reader.ParseEnum(GradeType::None);
//     prices = reader.ParseMulti(3, [&] { return reader.ParseInt(); });
//
// An empty cell gives the default, and so does every cell past the end of the line. A text that is no such
// value throws FormatException, unless the operation says otherwise; the table then reports the cell.
class CSVLineReader {
public:
    // Sees every asset path that tables name, for tools that look for missing assets. The results are not
    // used.
    class IResourceChecker {
    public:
        virtual ~IResourceChecker() = default;
        // A new row is about to read itself.
        virtual void setReading(const std::type_info& type, const void* data) = 0;
        virtual bool checkTexture(const TexturePath& tp, std::string_view csvPosition) = 0;
        virtual bool checkResource(const ResourcePath& rp, std::string_view csvPosition) = 0;
        virtual bool checkAudio(const SoundPath& rp, std::string_view csvPosition) = 0;
        virtual bool checkMaterial(const MaterialPath& rp, std::string_view csvPosition) = 0;
    };
    // Null for none. Set it while no table is read.
    static inline IResourceChecker* ResourceChecker = nullptr;

    // The extension of model templates.
    static constexpr std::string_view ModelResourceExt = ".prefab";

    // Both lines must outlive the reader. The header is null for a table that has none.
    CSVLineReader(const ITableLineData* header, ITableLineData& lineData)
        : header(header), lineData(lineData) {}

    const ITableLineData* const header;
    ITableLineData& lineData;

    std::string ResrcPosition() const { return lineData.lastPosition(); }
    int32_t Line() const { return lineData.line(); }
    // The text of the cell that was read last.
    std::string_view LastValue() const { return lastValue_; }

    // The next cell as it is, or past it.
    std::string_view Next() { return lastValue_ = lineData.Next(); }

    Text ParseString(const Text& defval = {});
    int32_t ParseInt(int32_t defval = 0);
    uint32_t ParseUInt(uint32_t defval = 0);
    int64_t ParseLong(int64_t defval = 0);
    uint64_t ParseULong(uint64_t defval = 0);
    uint16_t ParseUShort(uint16_t defval = 0);
    uint8_t ParseByte(uint8_t defval = 0);
    float ParseFloat(float defval = 0);
    // "true" in any case; every other text is false.
    bool ParseBool(bool defval = false);
    // "5" is a point, "5%" a rate.
    Maybe<Amount> ParseAmount(const Maybe<Amount>& defval = {});
    // "3;4"; "7" is (7, 7).
    Tuple2 ParseTuple2(Tuple2 defval = {});
    // "1;2;3"; any other number of parts gives the default.
    Maybe<Vec3> ParseVec3(const Maybe<Vec3>& defval = {});
    Vector3 ParseVector3(const Vector3& defval = {});
    RaceType ParseRaceType(const RaceType& defval = {});
    // A member's name in any case; for an enumeration of up to 100 names see EnumTable.
    template <class T>
    T ParseEnum(T defval = T{});
    int32_t ParseEnum(int32_t defval, const EnumTable& names);

    // A path without a file extension gets the default one, which starts with its dot.
    TexturePath ParseTexture(const TexturePath& defval = {}, std::string_view defExt = ".png");
    ResourcePath ParseResource(const ResourcePath& defval = {}, std::string_view defExt = ModelResourceExt);
    SoundPath ParseSound(const SoundPath& defval = {}, std::string_view defExt = ".wav");
    MaterialPath ParseMaterial(const MaterialPath& defval, std::string_view defExt);
    // The same for a text that is no cell of its own.
    static ResourcePath StaticParseResource(std::string_view str, const ResourcePath& defval = {},
                                            std::string_view defExt = ModelResourceExt);

    // Lists in one cell, "a;b;c". Empty pieces are dropped.
    List<std::string> ParseStrList(char delimeter = ';', const List<std::string>& defval = {},
                                   bool defaultIfZero = false); // then "0" counts as an empty cell
    List<int32_t> ParseIntList(char delimeter = ';', const List<int32_t>& defval = {});
    List<int64_t> ParseLongList(char delimeter = ';', const List<int64_t>& defval = {});
    List<uint64_t> ParseULongList(char delimeter = ';', const List<uint64_t>& defval = {});
    List<uint8_t> ParseByteList(char delimeter = ';', const List<uint8_t>& defval = {});
    List<float> ParseFloatList(char delimeter = ';', const List<float>& defval = {});
    List<bool> ParseBoolList(char delimeter = ';', const List<bool>& defval = {});
    List<RaceType> ParseRaceList(char delimeter = ';', const List<RaceType>& defval = {});
    List<TexturePath> ParseTexList(char delimeter = ';', const List<TexturePath>& defval = {},
                                   std::string_view defExt = ".png");
    template <class T>
    List<T> ParseEnumList(char delimeter = ';', const List<T>& defval = {});
    List<int32_t> ParseEnumList(char delimeter, const EnumTable& names);
    // Numbers taken three at a time, "1;2;3;4;5;6"; what is left over at the end is dropped.
    List<Vec3> ParseVec3List();
    List<Vector3> ParseVector3List();
    template <class Vector>
    static std::vector<Vector> inThrees(const std::vector<float>& numbers) {
        std::vector<Vector> vectors;
        for (std::size_t i = 2; i < numbers.size(); i += 3) {
            vectors.push_back({numbers[i - 2], numbers[i - 1], numbers[i]});
        }
        return vectors;
    }

    // A date, with or without a time, on this device's clock. A bare date as an end means the end of that
    // day. The least date for any other text.
    DateTimeOffset ParseDateTime(bool endTime = false);
    static DateTimeOffset ConvertDateTime(std::string_view tmp, bool endTime);
    // The game day of such a date.
    int32_t ParseGameDay(int32_t defval = 0);
    Maybe<Duration> ParseDuration();

    // Values of several cells. All cells are read, also when the value is absent.
    Maybe<CameraShake> ParseCameraShake();           // 4 cells; absent without an intensity above 0
    Maybe<CameraEffectData> ParseCameraEffectData(); // 3; absent without a camera position
    Maybe<EffectDataOld> ParseEffectData();          // 10; absent without a resource
    Maybe<EquipInfo> ParseEquipInfo();               // 7; absent without a part type
    Maybe<DefaultMeshes> ParseDefaultMeshes();       // 7; absent without any resource
    Maybe<BonusAbility> ParseBonusAbility();         // 2; absent without an ability, as the next two
    Maybe<SkillBuffUnit> ParseSkillBuffUnit();       // 2
    Maybe<ItemBuffOpInfo> ParseItemBuffOpInfo();     // 3

    // The text over the next cell, and what `getVal` reads there. The text is absent past the end of the
    // header.
    template <class Getter>
    auto GetHeaderAndValue(Getter getVal) {
        Text headerText = header ? header->getAt(lineData.column()) : Text();
        return std::pair(std::move(headerText), getVal());
    }

    // What `getter` reads, `count` times.
    template <class Getter>
    auto ParseMulti(int32_t count, Getter getter) {
        std::vector<std::invoke_result_t<Getter&>> list;
        for (; count > 0; --count) list.push_back(getter());
        return list;
    }
    // The same without the absent values: a getter that gives Maybe<T> makes a list of T.
    template <class Getter>
    auto ParseMultiNotNull(int32_t count, Getter getter) {
        std::vector<PresentType<std::invoke_result_t<Getter&>>> list;
        for (; count > 0; --count) {
            auto value = getter();
            if (isPresent(value)) list.push_back(std::move(value));
        }
        return list;
    }
    // For a getter that gives lists: the elements of all.
    template <class Getter>
    auto ParseMultiNotNull2(int32_t count, Getter getter) {
        PresentType<std::invoke_result_t<Getter&>> joined;
        for (; count > 0; --count) {
            for (const auto& element : getter()) joined.push_back(element);
        }
        return joined;
    }

    // Whether all are the very object p.
    template <class T, class... Args>
    static bool isAllSame(const T* p, const Args*... args) {
        return ((args == p) && ...);
    }

private:
    template <class T>
    struct Present {
        using Type = T;
    };
    template <class T>
    struct Present<Maybe<T>> {
        using Type = T;
    };
    template <class T>
    using PresentType = typename Present<T>::Type;

    // Paths, races and pointers tell by themselves whether they stand for none. Numbers never do.
    template <class T>
    static bool isPresent(const T& value) {
        if constexpr (std::is_class_v<T> && std::constructible_from<bool, const T&>) return bool(value);
        return true;
    }
    static bool isPresent(const RaceType& value) { return value != RaceType::None; }
    template <class T>
    static bool isPresent(const Maybe<T>& value) {
        return value.present();
    }

    template <class T>
    T parseNumber(T defval);
    template <class T>
    T parseEnumOfGroup(T defval);
    template <class T, class Convert>
    List<T> parseList(char delimeter, const List<T>& defval, Convert convert);
    template <class Path>
    Path parsePath(const Path& defval, std::string_view defExt);

    std::string_view lastValue_;
};

template <class T>
T CSVLineReader::ParseEnum(T defval) {
    return T{ParseEnum(static_cast<int32_t>(defval), EnumUtil<T>::table())};
}

template <class T>
List<T> CSVLineReader::ParseEnumList(char delimeter, const List<T>& defval) {
    const List<int32_t> values = ParseEnumList(delimeter, EnumUtil<T>::table());
    if (values.absent()) return defval;
    std::vector<T> list;
    for (const int32_t value : values) list.push_back(T{value});
    return list;
}

} // namespace game
