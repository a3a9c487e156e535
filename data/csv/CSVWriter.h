#pragma once

#include <concepts>
#include <cstdint>
#include <iterator>
#include <string>
#include <string_view>
#include <type_traits>

#include "core/containers/Maybe.h"
#include "core/generic/EnumUtil.h"
#include "core/text/NumberText.h"

namespace game {

class Amount;
class AssetPath;
class BonusAbility;
class CameraShake;
class DefaultMeshes;
class EffectDataOld;
class EquipInfo;
class ItemBuffOpInfo;
class RaceType;
class SkillBuffUnit;
class TexturePath;
struct CameraEffectData;
struct Tuple2;
struct Vec3;
struct Vector3;

// Writes the cells of table lines in their order, each as the operation of the same name of CSVLineReader
// reads it:
//
//     writer.ParseString(name);
//     writer.ParseEnum(grade);
//     writer.ParseMulti(3, prices, [&](int32_t price) { writer.ParseInt(price); });
//
// What is absent makes an empty cell, or as many as the value has when it is there. A line ends with its last
// cell that is not empty.
class CSVWriter {
public:
    void NextLine();
    // Leaves that many cells empty.
    void AddComma(int32_t count) { commaCount_ += count; }
    // Everything written so far.
    const std::string& Build() const { return builder_; }

    void ParseString(std::string_view value);
    void ParseInt(int32_t value) { ParseRaw(toText(value)); }
    void ParseUInt(uint32_t value) { ParseRaw(toText(value)); }
    void ParseLong(int64_t value) { ParseRaw(toText(value)); }
    void ParseULong(uint64_t value) { ParseRaw(toText(value)); }
    void ParseUShort(uint16_t value) { ParseRaw(toText(value)); }
    void ParseByte(uint8_t value) { ParseRaw(toText(value)); }
    void ParseFloat(float value);
    void ParseBool(bool value) { ParseRaw(value ? "TRUE" : "FALSE"); }
    void ParseAmount(const Maybe<Amount>& value);
    void ParseTuple2(const Tuple2& value);
    void ParseVec3(const Maybe<Vec3>& value);
    void ParseVector3(const Vector3& value);
    void ParseRaceType(const RaceType& value);
    template <class T>
    void ParseEnum(T value) {
        ParseString(EnumUtil<T>::ToString(value));
    }
    void ParseTexture(const AssetPath& value);
    void ParseResource(const AssetPath& value);
    void ParseSound(const AssetPath& value);
    void ParseMaterial(const AssetPath& value);

    // An object as its JSON text, without members that are absent or have their default. Defined in
    // data/csv/JsonCell.h.
    template <class T>
    void ParseJson(const T& obj);
    void ParseJsonText(std::string_view json);
    // A text that is written as it stands, whatever it holds: a header line, or what another writer built.
    void ParseRaw(std::string_view csvText);

    void ParseStrList(const List<std::string>& list);
    void ParseIntList(const List<int32_t>& list);
    void ParseLongList(const List<int64_t>& list);
    void ParseULongList(const List<uint64_t>& list);
    void ParseByteList(const List<uint8_t>& list);
    void ParseFloatList(const List<float>& list);
    void ParseBoolList(const List<bool>& list);
    void ParseRaceList(const List<RaceType>& list);
    void ParseTexList(const List<TexturePath>& list);
    void ParseEnumList(const auto& list) {
        std::vector<int32_t> values;
        for (const auto value : list) values.push_back(static_cast<int32_t>(value));
        using T = std::remove_cvref_t<decltype(list[0])>;
        ParseEnumList(values, EnumUtil<T>::table());
    }
    void ParseEnumList(const List<int32_t>& list, const EnumTable& names);
    void ParseVec3List(const List<Vec3>& list);
    void ParseVector3List(const List<Vector3>& list);

    // Values of several cells, in the order in which CSVLineReader reads them.
    void ParseCameraShake(const Maybe<CameraShake>& value);
    void ParseCameraEffectData(const Maybe<CameraEffectData>& value);
    void ParseEffectData(const Maybe<EffectDataOld>& value);
    void ParseEquipInfo(const Maybe<EquipInfo>& value);
    void ParseDefaultMeshes(const Maybe<DefaultMeshes>& value);
    void ParseBonusAbility(const Maybe<BonusAbility>& value);
    void ParseSkillBuffOpInfo(const Maybe<SkillBuffUnit>& value);
    void ParseItemBuffOpInfo(const Maybe<ItemBuffOpInfo>& value);

    // Calls the setter `count` times to write one element of the list, an absent one where the list has
    // ended: a row always has the same number of cells.
    template <class Items, class Setter>
    void ParseMulti(int32_t count, const Items& list, Setter setter) {
        using Element = Maybe<std::remove_cvref_t<decltype(list[0])>>;
        for (int32_t i = 0; i < count; ++i) setter(i < std::ssize(list) ? Element(list[i]) : Element());
    }

    // For the fields of a part that a row may lack: the getter is only called when `test` tells that the part
    // is there, else the cells stay empty.
    void ParseString(bool test, std::invocable auto get) { test ? ParseString(get()) : AddComma(1); }
    void ParseInt(bool test, std::invocable auto get) { test ? ParseInt(get()) : AddComma(1); }
    void ParseFloat(bool test, std::invocable auto get) { test ? ParseFloat(get()) : AddComma(1); }
    void ParseBool(bool test, std::invocable auto get) { test ? ParseBool(get()) : AddComma(1); }
    void ParseAmount(bool test, std::invocable auto get) { test ? ParseAmount(get()) : AddComma(1); }
    void ParseTuple2(bool test, std::invocable auto get) { test ? ParseTuple2(get()) : AddComma(1); }
    void ParseVec3(bool test, std::invocable auto get) { test ? ParseVec3(get()) : AddComma(1); }
    void ParseRaceType(bool test, std::invocable auto get) { test ? ParseRaceType(get()) : AddComma(1); }
    void ParseEnum(bool test, std::invocable auto get) { test ? ParseEnum(get()) : AddComma(1); }
    void ParseTexture(bool test, std::invocable auto get) { test ? ParseTexture(get()) : AddComma(1); }
    void ParseResource(bool test, std::invocable auto get) { test ? ParseResource(get()) : AddComma(1); }
    void ParseMaterial(bool test, std::invocable auto get) { test ? ParseMaterial(get()) : AddComma(1); }
    void ParseStrList(bool test, std::invocable auto get) { test ? ParseStrList(get()) : AddComma(1); }
    void ParseFloatList(bool test, std::invocable auto get) { test ? ParseFloatList(get()) : AddComma(1); }
    void ParseVec3List(bool test, std::invocable auto get) { test ? ParseVec3List(get()) : AddComma(1); }
    void ParseCameraShake(bool test, std::invocable auto get) {
        test ? ParseCameraShake(get()) : AddComma(4);
    }
    void ParseEffectData(bool test, std::invocable auto get) { test ? ParseEffectData(get()) : AddComma(10); }
    void ParseMulti(int32_t count, bool test, std::invocable auto get, auto setter) {
        using Items = std::remove_cvref_t<decltype(get())>;
        ParseMulti(count, test ? Items(get()) : Items(), setter);
    }

private:
    std::string builder_;
    int32_t commaCount_ = -1; // separators owed before the next text of the line; -1 before its first cell
};

} // namespace game
