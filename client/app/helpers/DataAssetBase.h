#pragma once

#include <string>

#include "core/generic/Type.h"
#include "core/log/Logger.h"
#include "engine/templates/Templates.h"

namespace game {

// Settings that are made with the content: `class ItemFilterDatas : public DataAssetBase<ItemFilterDatas>`,
// with an AUTHORED_RECORD line. They are read when somebody first asks for them; without a file, or with a
// faulty one, they have their defaults from then on.
template <class T>
class DataAssetBase {
public:
    static std::string GetResrcPath() { return "Data/" + typeOf<T>().name; }

    static T& Instance() {
        static T instance = read();
        return instance;
    }

private:
    static T read() {
        try {
            T data;
            Templates::read(GetResrcPath(), data);
            return data;
        } catch (const std::exception& e) {
            Logger::Exception(e, GetResrcPath());
            return {};
        }
    }
};

} // namespace game
