/*
 * Loads libvideos.so from the program's own folder and makes decoders with the function found
 * there. The module is not closed again, since the decoders run its code.
 */
#include "engine/screen/video/VideoDecoder.h"

#include <dlfcn.h>

#include <filesystem>

#include "core/generic/Exception.h"

namespace game {

static OpenVideo* loadModule() {
    const auto file = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "libvideos.so";
    void* const module = dlopen(file.c_str(), RTLD_NOW | RTLD_LOCAL);
    void* const open = module ? dlsym(module, "openVideo") : nullptr;
    if (!open) throw InvalidOperationException(dlerror());
    return reinterpret_cast<OpenVideo*>(open);
}

std::shared_ptr<VideoDecoder> VideoDecoder::open(const File& file) {
    // Loaded once, even when threads meet here; after a failure the next call tries again.
    static OpenVideo* const open = loadModule();
    return std::shared_ptr<VideoDecoder>(open(file));
}

} // namespace game
