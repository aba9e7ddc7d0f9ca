// Compresses and decompresses on a dedicated thread, so that neither frames nor file reads are blocked.
#pragma once
#include "runtime/core/Worker.h"

class WorkerManager : public Object {
public:
    /// Receives the result and may move from it. The result is empty on failure.
    using Answer = Callback<std::string&>;

    WorkerManager();

    /// False on the web, where files are not cached. The functions below must not be called then.
    bool isEnabled() const { return bool(worker_); }

    // Raw DEFLATE. Callbacks run in request order.
    void deflateByteArray(std::string bytes, Answer done);
    void inflateByteArray(std::string bytes, Answer done);

private:
    void run(std::function<std::string()> job, Answer done);

    Ref<Worker> worker_;
};
