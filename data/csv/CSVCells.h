#pragma once

#include <cstdint>
#include <iterator>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"

namespace game {

// Reads or writes the cells of a table line in their order. A row lists them once, for both:
//
//     c(id);
//     if (id.empty()) return false; // the line is no row
//     c(grade);           // an empty cell gives GradeType::None, and T() of any other type
//     c(scale, 1);        // here it gives 1
//     c.skip(2);          // cells that nobody reads
//     c.multi(prices, 3); // three cells, a price in each
//     c.multi(materials, 3, [&](CraftMaterial& material) { // two cells for each
//         c(material.type);
//         c(material.count);
//         return material.type != ItemType::None; // false drops it; without a result all stay
//     });
//     c.part(gift, [&](Gift& gift) { ... }); // absent when this gives false
//
// A record that several tables have lists its cells in a `bool cells(CSVCells& c)` of its own, which gives
// false for none; without a result there always is one. Then `c(gift)` and `c.multi(gifts, 3)` do.
//
// What a row lacks is written as empty cells.
class CSVCells {
public:
    explicit CSVCells(CSVLineReader& reader) : reader_(&reader) {}
    explicit CSVCells(CSVWriter& writer) : writer_(&writer) {}
    // For a line that continues a row: takes the next element of `lines` or `nextLines` and leaves all else
    // as it is.
    static CSVCells continuing(CSVLineReader& reader);

    // Whether cells are being read: the time to set what follows from them.
    bool reading() const { return reader_ != nullptr; }

    // One cell. CSVLineReader tells what form each type has.
    void operator()(std::string& value, std::string_view defval = {});
    void operator()(Text& value, const Text& defval = {});
    void operator()(int32_t& value, int32_t defval = 0);
    void operator()(uint32_t& value, uint32_t defval = 0);
    void operator()(int64_t& value, int64_t defval = 0);
    void operator()(uint64_t& value, uint64_t defval = 0);
    void operator()(uint16_t& value, uint16_t defval = 0);
    void operator()(uint8_t& value, uint8_t defval = 0);
    void operator()(float& value, float defval = 0);
    void operator()(bool& value, bool defval = false);
    void operator()(Amount& value, const Amount& defval = {});
    void operator()(Maybe<Amount>& value, const Maybe<Amount>& defval = {});
    void operator()(Tuple2& value, const Tuple2& defval = {});
    void operator()(Vec3& value, const Vec3& defval = {});
    void operator()(Maybe<Vec3>& value, const Maybe<Vec3>& defval = {});
    void operator()(Vector3& value, const Vector3& defval = {});
    void operator()(RaceType& value, const RaceType& defval = {});
    void operator()(Maybe<Duration>& value);
    template <class T>
    requires std::is_enum_v<T>
    void operator()(T& value, T defval = none<T>()) {
        if (reader_) {
            value = reader_->ParseEnum(defval);
        } else if (writes()) {
            writer_->ParseEnum(value);
        }
    }

    void operator()(TexturePath& value, const TexturePath& defval = {}, std::string_view defExt = ".png");
    void operator()(ResourcePath& value, const ResourcePath& defval = {},
                    std::string_view defExt = CSVLineReader::ModelResourceExt);
    void operator()(SoundPath& value, const SoundPath& defval = {}, std::string_view defExt = ".wav");
    void operator()(MaterialPath& value, const MaterialPath& defval, std::string_view defExt);

    // A list in one cell, "a;b;c".
    void operator()(List<std::string>& value, const List<std::string>& defval = {});
    void operator()(List<int32_t>& value, const List<int32_t>& defval = {});
    void operator()(List<int64_t>& value, const List<int64_t>& defval = {});
    void operator()(List<uint64_t>& value, const List<uint64_t>& defval = {});
    void operator()(List<uint8_t>& value, const List<uint8_t>& defval = {});
    void operator()(List<float>& value, const List<float>& defval = {});
    void operator()(List<bool>& value, const List<bool>& defval = {});
    void operator()(List<RaceType>& value, const List<RaceType>& defval = {});
    void operator()(List<TexturePath>& value, const List<TexturePath>& defval = {});
    void operator()(List<Vec3>& value);
    void operator()(List<Vector3>& value);
    template <class T>
    requires std::is_enum_v<T>
    void operator()(List<T>& list, const List<T>& defval = {}) {
        if (reader_) {
            list = reader_->ParseEnumList(';', defval);
        } else if (writes()) {
            writer_->ParseEnumList(list);
        }
    }
    template <class T>
    void operator()(std::vector<T>& list) {
        List<T> cell;
        if (!reader_) cell = list;
        (*this)(cell);
        if (reader_) list = std::move(cell.edit());
    }

    // Values of several cells.
    void operator()(Maybe<CameraShake>& value);
    void operator()(Maybe<CameraEffectData>& value);
    void operator()(Maybe<EffectDataOld>& value);
    void operator()(Maybe<EquipInfo>& value);
    void operator()(Maybe<DefaultMeshes>& value);
    void operator()(Maybe<BonusAbility>& value);
    void operator()(Maybe<SkillBuffUnit>& value);
    void operator()(Maybe<ItemBuffOpInfo>& value);
    template <class T>
    requires requires(T& value, CSVCells& c) { value.cells(c); }
    void operator()(T& value) { value.cells(*this); }
    template <class T>
    requires requires(T& value, CSVCells& c) { value.cells(c); }
    void operator()(Maybe<T>& value) {
        part(value, [&](T& present) { return present.cells(*this); });
    }
    template <class T>
    requires requires(T& value, CSVCells& c) { value.cells(c); }
    void operator()(std::shared_ptr<T>& value) {
        part(value, [&](T& present) { return present.cells(*this); });
    }

    // A date on this device's clock. A bare date as an end means the end of that day.
    void dateTime(DateTimeOffset& value, bool endTime = false);
    // The game day of such a date.
    void gameDay(int32_t& value, int32_t defval = 0);
    // An object as its JSON text; an empty cell gives a new one. Defined in data/csv/JsonCell.h.
    template <class T>
    void json(T& value);
    // A value and the text over its first cell. That is only read, and absent past the end of the header.
    template <class T>
    void withHeader(Text& header, T& value) {
        const auto cells = [&] {
            (*this)(value);
            return true;
        };
        if (reader_) {
            header = reader_->GetHeaderAndValue(cells).first;
        } else {
            cells();
        }
    }

    void skip(int32_t count);

    // Cells for `count` elements of a list.
    template <class Items, class Cells>
    void multi(Items& list, int32_t count, Cells cells) {
        using T = std::remove_cvref_t<decltype(list[0])>;
        std::vector<T> found;
        for (int32_t i = 0; i < count; ++i) {
            const bool present = !reader_ && i < std::ssize(list);
            T element = present ? T(list[i]) : T();
            if (holds(element, present, cells)) found.push_back(std::move(element));
        }
        if (reader_) list = std::move(found);
    }
    template <class Items>
    void multi(Items& list, int32_t count) {
        multi(list, count, [&](auto& element) { return whole(element); });
    }

    // Elements up to the end of the line, or to the first for which `cells` gives false.
    template <class Items, class Cells>
    void rest(Items& list, Cells cells) {
        using T = std::remove_cvref_t<decltype(list[0])>;
        if (reader_) {
            std::vector<T> found;
            for (T element{}; cells(element); element = T()) found.push_back(element);
            list = std::move(found);
        } else {
            for (T element : list) cells(element);
        }
    }

    // A value that a row may lack.
    template <class T, class Cells>
    void part(Maybe<T>& value, Cells cells) {
        T part = reader_ ? T() : *value;
        const bool found = holds(part, value.present(), cells);
        if (reader_) value = found ? Maybe<T>(std::move(part)) : Maybe<T>();
    }
    template <class T, class Cells>
    void part(std::shared_ptr<T>& value, Cells cells) {
        const auto part = reader_ || !value ? std::make_shared<T>() : value;
        const bool found = holds(*part, value != nullptr, cells);
        if (reader_) value = found ? part : nullptr;
    }

    // A list with an element on each line of a CSVTableDataMultiLine. The first one begins here, the others
    // below it.
    template <class Items, class Cells>
    void lines(Items& list, Cells cells) {
        lines(list, true, column_, cells);
    }
    template <class Items>
    void lines(Items& list) {
        lines(list, [&](auto& element) { return whole(element); });
    }
    // The same from the next line on. There the elements begin at the second cell.
    template <class Items, class Cells>
    void nextLines(Items& list, Cells cells) {
        lines(list, false, 1, cells);
    }
    template <class Items>
    void nextLines(Items& list) {
        nextLines(list, [&](auto& element) { return whole(element); });
    }

private:
    CSVCells() = default;

    template <class T>
    static constexpr T none() {
        if constexpr (requires { T::None; }) return T::None;
        return T{};
    }

    template <class T>
    void group(Maybe<T>& value, int32_t count, Maybe<T> (CSVLineReader::*read)(),
               void (CSVWriter::*write)(const Maybe<T>&));

    // Counts the next cells and tells whether to write them.
    bool writes(int32_t count = 1);

    // Lets an element or part take its cells. False when they hold none.
    template <class T, class Cells>
    bool holds(T& value, bool present, Cells& cells) {
        const bool outer = std::exchange(blank_, blank_ || !present);
        bool found = true;
        if constexpr (std::is_void_v<decltype(cells(value))>) {
            cells(value);
        } else {
            found = cells(value);
        }
        blank_ = outer;
        return found;
    }

    // The same for an element that needs no telling how.
    template <class T>
    bool whole(T& value) {
        if constexpr (requires { value.cells(*this); }) {
            const auto cells = [&](T& record) { return record.cells(*this); };
            return holds(value, true, cells);
        } else if constexpr (requires { (*this)(value); }) {
            (*this)(value);
            return true;
        } else {
            Maybe<T> present;
            if (!reader_) present = value;
            (*this)(present);
            value = present;
            return present.present();
        }
    }

    template <class Items, class Cells>
    void lines(Items& list, bool fromHere, int32_t column, Cells& cells) {
        using T = std::remove_cvref_t<decltype(list[0])>;
        if (writer_) {
            for (T element : list) {
                if (!fromHere) nextLine(column);
                fromHere = false;
                holds(element, true, cells);
            }
            return;
        }
        if (continued_) {
            reader_ = continued_;
            skip(column);
        } else {
            list = {};
        }
        if (T element{}; (fromHere || continued_) && holds(element, true, cells)) {
            edit(list).push_back(std::move(element));
        }
        if (continued_) reader_ = nullptr;
    }
    template <class T>
    static std::vector<T>& edit(std::vector<T>& list) {
        return list;
    }
    template <class T>
    static std::vector<T>& edit(List<T>& list) {
        return list.edit();
    }
    void nextLine(int32_t column);

    CSVLineReader* reader_ = nullptr; // null while nothing is read
    CSVWriter* writer_ = nullptr;     // null when nothing is written
    CSVLineReader* continued_ = nullptr;
    int32_t column_ = 0; // of the next cell, unless cells are read
    bool blank_ = false; // what is written now is absent
};

} // namespace game
