/*
 * Loads an opened pack into the registry in steps, either one table per call on the calling thread
 * or with workers that decode in parallel. Both ways share a Pack, which holds the bytes, the
 * cancellation and the reader. In the parallel one, segments are cut in the constructor, workers
 * decode them into entries, and the driving thread registers the results once the workers are
 * done.
 */
#include "data/loading/PackLoading.h"

#include <algorithm>
#include <optional>
#include <thread>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "data/framework/Data.h"
#include "data/loading/PackReader.h"

namespace game {

namespace {

// The order of the members matters: the reader is built over bytes and must be made after it and
// destroyed before it. Both loadings hold the Pack by pointer, so it never moves.
struct Pack {
    const std::vector<uint8_t> bytes;
    const std::stop_token cancellation;
    PackReader reader;

    Pack(std::vector<uint8_t> file, std::string_view name, bool fileShield, std::stop_token cancellation,
         const Data::OnHash& onHash)
        : bytes(std::move(file)),
          cancellation(std::move(cancellation)),
          reader(bytes, name, fileShield, onHash) {}

    void throwIfCancelled() const {
        if (cancellation.stop_requested()) throw OperationCanceledException();
    }
};

class SequentialLoading final : public PackLoading {
public:
    explicit SequentialLoading(std::unique_ptr<Pack> pack) : pack_(std::move(pack)) {}

    bool Next() override {
        const auto& loaders = pack_->reader.loaders;
        // Asked before the cancellation, so a loading that has finished does not throw when it is
        // cancelled late.
        if (next_ == loaders.size()) return true;
        pack_->throwIfCancelled();
        // The index moves on even when the table fails, keeping loader and segment in step.
        const Data::ILoader& loader = *loaders[next_++];
        Logger::Log("loadBinaryAsync " + loader.name());
        pack_->reader.load(loader);
        return next_ == loaders.size();
    }

    Text Wait() override {
        while (!Next()) {
        }
        return pack_->reader.result();
    }

private:
    const std::unique_ptr<Pack> pack_;
    std::size_t next_ = 0;
};

class ParallelLoading final : public PackLoading {
public:
    explicit ParallelLoading(std::unique_ptr<Pack> pack) : pack_(std::move(pack)) {
        PackReader& reader = pack_->reader;
        for (const Data::ILoader* loader : reader.loaders) {
            Entry& entry = entries_.emplace_back(*loader);
            // Cut here on one thread, because each segment begins where the one before ends. The
            // workers start only after this loop, when entries_ no longer grows.
            reader.attempt(*loader, [&] { entry.segment = reader.nextSegment(); });
        }
        // At least one worker and no more than there are tables: a limit of 8 with 3 tables gives
        // 3, a limit of 0 gives 1. It is set before the first worker starts, so Next cannot see 0
        // too early.
        running_ = std::clamp(Data::MaxThreadNum, 1, std::max(static_cast<int32_t>(entries_.size()), 1));
        for (int32_t count = running_; count > 0; --count) {
            workers_.emplace_back([this](const std::stop_token& stop) {
                decodeTables(stop);
                --running_;
            });
        }
    }

    bool Next() override {
        if (running_ > 0) return false;
        joinWorkers();
        // After a finished loading the entries are gone, so a later Next or Wait does not throw.
        // After a cancelled one they remain, and each further call throws again.
        if (!entries_.empty()) pack_->throwIfCancelled();
        registerTables();
        return true;
    }

    Text Wait() override {
        // Once joined, all workers have counted themselves out, so the Next below cannot return
        // false.
        joinWorkers();
        Next();
        return pack_->reader.result();
    }

private:
    struct Entry {
        const Data::ILoader& loader;
        std::optional<std::span<const uint8_t>> segment;
        std::unique_ptr<ITableBase> table; // none when it failed
    };

    // What each worker does: takes one table after the other.
    void decodeTables(const std::stop_token& stop) {
        // The atomic counter gives each index to one worker. With 5 tables and 2 workers, the ones
        // that draw 5 and 6 stop.
        for (std::size_t index; (index = taken_++) < entries_.size();) {
            // Looked at only between tables: a worker finishes the table it has begun, and whoever
            // destroys the loading waits for that.
            if (stop.stop_requested() || pack_->cancellation.stop_requested()) return;
            Entry& entry = entries_[index];
            Logger::Log(format("loadBinaryAsync {0} executed index: {1}", entry.loader.name(), index));
            // Cutting the segment failed, which attempt has already logged and counted.
            if (!entry.segment) continue;
            pack_->reader.attempt(entry.loader,
                                  [&] { entry.table = entry.loader.loadBinary(*entry.segment); });
        }
    }

    void joinWorkers() {
        for (std::jthread& worker : workers_) worker.join();
        workers_.clear();
    }

    // Runs on the driving thread, in the loaders' order, so workers never touch the registry.
    void registerTables() {
        for (Entry& entry : entries_) {
            if (!entry.table) continue;
            pack_->reader.attempt(entry.loader,
                                  [&] { pack_->reader.registerTable(entry.loader, std::move(entry.table)); });
        }
        entries_.clear();
    }

    const std::unique_ptr<Pack> pack_;
    std::vector<Entry> entries_;
    std::atomic<std::size_t> taken_ = 0;
    std::atomic<int32_t> running_ = 0;
    std::vector<std::jthread> workers_; // the last member: its end waits for them
};

} // namespace

// The pack is opened, and onHash called, before this returns; what opening throws reaches the
// caller here and not in Next.
std::unique_ptr<PackLoading> Data::loadBinaryAsync(std::vector<uint8_t> pack, std::string_view name,
                                                   bool fileShield, std::stop_token cancellation,
                                                   const OnHash& onHash) {
    auto opened = std::make_unique<Pack>(std::move(pack), name, fileShield, std::move(cancellation), onHash);
    if (UseParallelLoading) return std::make_unique<ParallelLoading>(std::move(opened));
    return std::make_unique<SequentialLoading>(std::move(opened));
}

} // namespace game
