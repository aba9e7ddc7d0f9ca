// To whom a request was sent, and under which id.
#pragma once
#include "runtime/storage/Value.h"

struct FacebookDialogResponse {
    std::vector<std::string> userIds;
    std::string requestId; // may be empty

    /// Only a signed-in player gives the request an id.
    static FacebookDialogResponse create(std::vector<std::string> idList);
    /// What the network's dialog answers.
    static FacebookDialogResponse parse(const Value& raw);

    bool isEmpty() const { return userIds.empty(); }
};
