// Reports the steps of a real-money purchase to analytics.
#pragma once
#include "game/analytics/transactionEvents.h"

using TransactionState = DDNAStoreTransactionStateEvent;

/// `state` is one of TransactionState's constants, and `detail` is usually the product id.
void sendTransactionState(const char* state, const std::string& detail);

/// Returns a short hash of a proof of purchase. Logs and analytics contain this hash instead of the proof.
std::string proofDigest(std::string_view proof);
