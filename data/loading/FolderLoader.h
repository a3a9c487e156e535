#pragma once

#include "core/tools/FileSystemDataProvider.h"
#include "data/framework/LogFailure.h"
#include "data/loading/LoaderBase.h"

namespace game::internal {

// The base of the loaders whose table is made of all files in a sub-folder.
template <class T>
class FolderLoader : public Data::LoaderBase<T, typename T::Row> {
public:
    FolderLoader(std::string name, std::string subFolderName)
        : Data::LoaderBase<T, typename T::Row>(std::move(name)), subFolderName_(std::move(subFolderName)) {}

    std::vector<std::string> files() const override {
        return FileSystemDataProvider::listFiles("cab_table", subFolderName_, "");
    }

protected:
    // Calls `read(path)` for each file with the extension. One that fails is logged after the text, and the
    // others are still read.
    template <class Read>
    void readFiles(std::string_view extension, const std::string& failure, Read read) const {
        for (const std::string& path : Data::fileListProvider("cab_table", subFolderName_, extension)) {
            try {
                read(path);
            } catch (const std::exception& e) {
                logFailure(failure + path, e);
            }
        }
    }

    const std::string subFolderName_;
};

} // namespace game::internal
