#include "game/store/transactionState.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "runtime/storage/digest.h"

void sendTransactionState(const char* state, const std::string& detail)
{
    gameManager()->analyticsManager()->sendDeltaDNAEvent(TransactionState(state, detail));
}

std::string proofDigest(std::string_view proof)
{
    return md5(proof).substr(0, 8);
}
