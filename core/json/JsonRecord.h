#pragma once

#include <cstddef>
#include <initializer_list>
#include <string_view>
#include <vector>

namespace game {

class JsonReader;
class JsonWriter;

class JsonRecord;

template <class T>
struct JsonConverter;

// A record with JSON_MEMBERS.
template <class T>
concept HasJsonMembers = requires(const T& record, JsonRecord& members) {
    record.jsonMembers(members);
};

// How the values of one type are read and written, whatever the type.
struct JsonOperations {
    void (*read)(JsonReader& reader, void* value);
    void (*write)(JsonWriter& writer, const void* value);

    template <class T>
    static void readAs(JsonReader& reader, void* value) {
        T& target = *static_cast<T*>(value);
        if constexpr (HasJsonMembers<T>) target = T(); // its owner may have changed it
        JsonConverter<T>::ReadJson(reader, target);
    }
    template <class T>
    static void writeAs(JsonWriter& writer, const void* value) {
        JsonConverter<T>::WriteJson(writer, *static_cast<const T*>(value));
    }
};

template <class T>
constexpr JsonOperations jsonOperations = {&JsonOperations::readAs<T>, &JsonOperations::writeAs<T>};

// The members of one record type, as JSON_MEMBERS lists them. Safe to use from all threads.
class JsonRecord {
public:
    template <class T>
    static const JsonRecord& of(const T& object) {
        static const JsonRecord record(&object, [](JsonRecord& members, const void* sample) {
            static_cast<const T*>(sample)->jsonMembers(members);
        });
        return record;
    }

    // Members that the text lacks keep their values.
    void read(JsonReader& reader, void* object) const;
    void write(JsonWriter& writer, const void* object) const;

    struct Field {
        template <class T>
        Field(const T& member) : address(&member), operations(&jsonOperations<T>) {}
        const void* address;
        const JsonOperations* operations;
    };
    void add(const char* names, std::initializer_list<Field> fields);

private:
    struct Member {
        std::string_view name;
        std::ptrdiff_t offset; // in the object
        const JsonOperations* operations;
    };

    JsonRecord(const void* sample, void (*list)(JsonRecord& members, const void* sample));
    const Member* find(std::string_view name, std::size_t expected) const;

    const char* sample_; // an object whose members are being listed
    std::vector<Member> members_;
};

} // namespace game
