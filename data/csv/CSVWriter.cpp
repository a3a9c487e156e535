/*
 * Builds CSV text in builder_, one cell after the other, in the forms that CSVLineReader takes
 * apart again. Simple values become text and end in ParseRaw, which puts in the commas; free texts
 * pass through ParseString first, which quotes them where needed. Values of several cells call the
 * simple methods in column order, or give AddComma their number of cells when absent, so that
 * later values keep their columns. commaCount_ holds the commas still owed before the next cell
 * with content, and NextLine resets it.
 */
#include "data/csv/CSVWriter.h"

#include <algorithm>

#include "core/assets/AssetPath.h"
#include "core/effects/CameraEffectData.h"
#include "core/effects/CameraShake.h"
#include "core/effects/DefaultMeshes.h"
#include "core/effects/EffectDataOld.h"
#include "core/math/Vector3.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/values/Amount.h"
#include "core/values/RaceType.h"
#include "core/values/Tuple2.h"
#include "core/values/Vec3.h"
#include "data/abilities/BonusAbility.h"
#include "data/csv/CsvParser.h"
#include "data/items/ItemBuffOpInfo.h"
#include "data/items/models/EquipInfo.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

namespace {

template <class Vector>
std::string vectorText(const Vector& value) {
    return toExactText(value.x) + ';' + toExactText(value.y) + ';' + toExactText(value.z);
}

template <class Items, class ToText>
std::string join(const Items& list, ToText elementText) {
    std::string joined;
    // Each element brings its ';' and the last one is taken off again, so a list of one empty text
    // gives the same empty cell as an empty list. An element must hold no ';' of its own, as
    // nothing would mark it.
    for (const auto& element : list) joined.append(elementText(element)) += ';';
    if (!joined.empty()) joined.pop_back();
    return joined;
}

template <class Items>
std::string joinNumbers(const Items& list) {
    return join(list, [](auto number) { return toText(number); });
}

} // namespace

void CSVWriter::NextLine() {
    builder_ += '\n';
    // Commas still owed are dropped, so empty cells at the end of a line leave no trace; the
    // reader gives defaults there anyway. From -1, the first cell counts up to 0 and gets no comma
    // before it.
    commaCount_ = -1;
}

// The text must already be valid as a cell, since nothing is quoted here. An empty cell only
// raises the count: after "a", an empty cell makes it 1, then "b" makes it 2 and appends ",,b",
// which gives "a,,b".
void CSVWriter::ParseRaw(std::string_view csvText) {
    ++commaCount_;
    if (csvText.empty()) return;
    builder_.append(commaCount_, ',').append(csvText);
    commaCount_ = 0;
}

// Some readers take all that follows a brace at the beginning, up to the one that closes it.
static bool isOpen(std::string_view value) {
    // "{a{b}" has two opening braces and one closing, so it is open; "{a}" is not.
    return value.starts_with('{') && std::ranges::count(value, '{') > std::ranges::count(value, '}');
}

void CSVWriter::ParseString(std::string_view value) {
    // Quotes go only around a text that the parser would otherwise split or change. Inner quotes
    // are doubled: a"b,c becomes "a""b,c".
    const bool isPlain = value.find_first_of(",\"\r\n") == std::string_view::npos;
    if (isPlain && CsvParser::blankLength(value) == 0 && !isOpen(value)) {
        ParseRaw(value);
    } else {
        ParseRaw('"' + replaceAll(value, "\"", "\"\"") + '"');
    }
}

void CSVWriter::ParseJsonText(std::string_view json) {
    // Apostrophes take the place of the quotes. Where one or the other is part of a text, its number does.
    std::string cell = "\"";
    for (std::size_t i = 0; i < json.size(); ++i) {
        // An escape is taken as a pair. After an escaped backslash, a quote is thus seen as the
        // end of the text and not as escaped itself.
        const bool escaped = json[i] == '\\' && i + 1 < json.size();
        if (escaped && json[++i] != '"') cell += '\\';
        if (json[i] == '"') {
            cell += escaped ? "\\u0022" : "'";
        } else if (json[i] == '\'') {
            cell += "\\u0027";
        } else {
            cell += json[i];
        }
    }
    ParseRaw(cell + '"');
}

void CSVWriter::ParseFloat(float value) {
    ParseRaw(toExactText(value));
}

void CSVWriter::ParseAmount(const Maybe<Amount>& value) {
    if (value->type == Amount::Type::RATE) {
        // A rate is held as a fraction: 0.05 gives "5%". G7 rounds to seven significant digits,
        // which hides the noise of the multiplication.
        ParseRaw(Decimal(value->val * 100.0).text("G7") + '%');
    } else {
        ParseFloat(value.present(), [&] { return value->val; });
    }
}

void CSVWriter::ParseTuple2(const Tuple2& value) {
    ParseRaw(format("{0};{1}", value.x, value.y));
}

void CSVWriter::ParseVec3(const Maybe<Vec3>& value) {
    // Only an absent vector leaves the cell empty. A vector of zeros is written out, so the two
    // stay distinct when read.
    ParseRaw(value.present() ? vectorText(*value) : "");
}

void CSVWriter::ParseVector3(const Vector3& value) {
    ParseRaw(vectorText(value));
}

void CSVWriter::ParseRaceType(const RaceType& value) {
    ParseString(value.rtype());
}

void CSVWriter::ParseTexture(const AssetPath& value) {
    ParseString(value.path());
}
void CSVWriter::ParseResource(const AssetPath& value) {
    ParseString(value.path());
}
void CSVWriter::ParseSound(const AssetPath& value) {
    ParseString(value.path());
}
void CSVWriter::ParseMaterial(const AssetPath& value) {
    ParseString(value.path());
}

void CSVWriter::ParseStrList(const List<std::string>& list) {
    // The joined text is quoted as a whole, not each element, because the reader splits the cell
    // only after the quotes are gone.
    ParseString(join(list, [](const std::string& text) { return text; }));
}
void CSVWriter::ParseIntList(const List<int32_t>& list) {
    ParseRaw(joinNumbers(list));
}
void CSVWriter::ParseLongList(const List<int64_t>& list) {
    ParseRaw(joinNumbers(list));
}
void CSVWriter::ParseULongList(const List<uint64_t>& list) {
    ParseRaw(joinNumbers(list));
}
void CSVWriter::ParseByteList(const List<uint8_t>& list) {
    ParseRaw(joinNumbers(list));
}
void CSVWriter::ParseBoolList(const List<bool>& list) {
    ParseRaw(joinNumbers(list));
}
void CSVWriter::ParseFloatList(const List<float>& list) {
    // Uses the same conversion as ParseFloat, so a number looks the same alone and in a list.
    ParseRaw(join(list, [](float number) { return toExactText(number); }));
}
void CSVWriter::ParseRaceList(const List<RaceType>& list) {
    ParseString(join(list, [](const RaceType& race) { return race.rtype(); }));
}
void CSVWriter::ParseTexList(const List<TexturePath>& list) {
    ParseString(join(list, [](const TexturePath& path) { return path.path(); }));
}
void CSVWriter::ParseEnumList(const List<int32_t>& list, const EnumTable& names) {
    ParseString(join(list, [&](int32_t value) { return names.name(value); }));
}
void CSVWriter::ParseVec3List(const List<Vec3>& list) {
    // Vectors are parted by the same ';' as their components: two of them give "1;2;3;4;5;6",
    // which the reader cuts into threes.
    ParseRaw(join(list, vectorText<Vec3>));
}
void CSVWriter::ParseVector3List(const List<Vector3>& list) {
    ParseRaw(join(list, vectorText<Vector3>));
}

void CSVWriter::ParseCameraShake(const Maybe<CameraShake>& value) {
    // The number must equal the cells written below and those that the reader's ParseCameraShake
    // takes; the list of timings is one cell. The same holds for the methods that follow.
    if (value.absent()) return AddComma(4);
    ParseFloat(value->intensity);
    ParseFloat(value->decay);
    ParseFloat(value->duration);
    ParseFloatList(value->timings);
}

void CSVWriter::ParseCameraEffectData(const Maybe<CameraEffectData>& value) {
    if (value.absent()) return AddComma(3);
    ParseFloat(value->start);
    ParseFloat(value->end);
    ParseString(value->camPos);
}

void CSVWriter::ParseEffectData(const Maybe<EffectDataOld>& value) {
    if (value.absent()) return AddComma(10);
    ParseResource(value->eff);
    ParseFloat(value->delay);
    ParseFloat(value->interval);
    ParseInt(value->count);
    ParseFloat(value->lifetime);
    ParseString(value->attachto);
    ParseVec3(value->pos);
    ParseVec3(value->rot);
    ParseVec3(value->scale);
    // The flags share the tenth cell as a list of names, such as "ground;shouldBeDestroyed". With
    // none set, the cell is empty.
    std::vector<std::string> options;
    if (value->ground) options.push_back("ground");
    if (value->scaleAppliedByParent) options.push_back("scaleAppliedByParent");
    if (value->scaleAppliedByChrSize) options.push_back("scaleAppliedByChrSize");
    if (value->shouldBeDestroyed) options.push_back("shouldBeDestroyed");
    ParseStrList(options);
}

void CSVWriter::ParseEquipInfo(const Maybe<EquipInfo>& value) {
    if (value.absent()) return AddComma(7);
    ParseEnum(value->partType);
    // The second cell holds either an animation or a resource, and the part type in the first cell
    // tells which.
    if (value->partType == PartType::FacialAni) {
        ParseString(value->facialAni);
    } else {
        ParseResource(value->resrcPath);
    }
    ParseStrList(value->attachto);
    ParseBool(value->makeChildIdentity);
    ParseVector3(value->pos);
    ParseVector3(value->rot);
    ParseVector3(value->scale);
}

void CSVWriter::ParseDefaultMeshes(const Maybe<DefaultMeshes>& value) {
    if (value.absent()) return AddComma(7);
    ParseResource(value->head);
    ParseResource(value->face);
    ParseResource(value->body);
    ParseResource(value->hand);
    ParseResource(value->foot);
    ParseResource(value->weapon);
    // The reader counts the value as absent without any resource, so this cell alone does not
    // bring it back.
    ParseStrList(value->weaponAttachTo);
}

void CSVWriter::ParseBonusAbility(const Maybe<BonusAbility>& value) {
    if (value.absent()) return AddComma(2);
    ParseEnum(value->type);
    ParseFloat(value->point);
}

void CSVWriter::ParseSkillBuffOpInfo(const Maybe<SkillBuffUnit>& value) {
    if (value.absent()) return AddComma(2);
    ParseEnum(value->abilityType);
    // The amount may be a point or a rate, told apart by the '%', while BonusAbility writes a
    // plain number.
    ParseAmount(value->amount);
}

void CSVWriter::ParseItemBuffOpInfo(const Maybe<ItemBuffOpInfo>& value) {
    if (value.absent()) return AddComma(3);
    ParseEnum(value->abilityType);
    ParseAmount(value->amount);
    ParseInt(value->minStrengthen);
}

} // namespace game
