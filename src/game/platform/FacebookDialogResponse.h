// The result of sending a gift or invitation through the social network: its recipients and request id.
#pragma once
#include "runtime/storage/Value.h"

struct FacebookDialogResponse {
    std::vector<std::string> userIds;
    std::string requestId; // may be empty

    /// For gifts that are sent without the network's request dialog: creates a result with a generated request id. The
    /// id is empty if no player is signed in.
    static FacebookDialogResponse create(std::vector<std::string> idList);
    /// Parses the result of the network's request dialog.
    static FacebookDialogResponse parse(const Value& raw);

    bool isEmpty() const { return userIds.empty(); }
};
