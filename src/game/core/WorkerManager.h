// Compresses on a thread of its own, so that neither frames nor the reading of files wait for it.
#pragma once
#include "runtime/core/Worker.h"

class WorkerManager : public Object {
public:
    /// Takes over the bytes; there are none when the job has failed.
    using Answer = Callback<std::string&>;

    WorkerManager();

    /// Not on the web, where no files are kept.
    bool isEnabled() const { return bool(worker_); }

    // Raw DEFLATE. Each job gets its own answer, in the order of asking.
    void deflateByteArray(std::string bytes, Answer done);
    void inflateByteArray(std::string bytes, Answer done);

private:
    void run(std::function<std::string()> job, Answer done);

    Ref<Worker> worker_;
};
