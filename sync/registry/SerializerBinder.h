#pragma once

#include <map>
#include <span>
#include <string>
#include <vector>

#include "sync/registry/SerializerList.h"

namespace game {

// Gives the program's classes their type ids. The ids stand in one .inc file for each kind of frame, by class
// name. Each family of classes has a source file that binds them, and a line in SerializerFamilies.inc:
//
//     void bindLoginMessages(SerializerBinder& binder) {
//         binder.bind<Ping, Ping::Result>();
//     }
class SerializerBinder {
public:
    struct Entry {
        SerializerIdx kind;
        int32_t id;
    };

    SerializerBinder();

    template <class... T>
    void bind() {
        (add(SerializerDef<T>()), ...);
    }
    void bindFamilies();

    std::map<std::string, Entry> listed; // all of the .inc files, by full class name
    std::map<SerializerIdx, std::vector<ISerializerDef>> bound;
    std::vector<std::string> unlisted; // classes that were to be bound, but are in no .inc file by this name

private:
    struct Line {
        const char* name;
        int32_t id;
    };

    void list(SerializerIdx kind, const std::string& scope, std::span<const Line> lines);
    void add(ISerializerDef def);
};

} // namespace game
