#include "game/store/PaidPurchases.h"

#include "game/Game.h"
#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/transactionEvents.h"
#include "game/logging/sosTrace.h"
#include "game/models/Player.h"
#include "game/net/ConnectionManager.h"
#include "game/net/ServerConnection.h"
#include "game/platform/PlatformServices.h"
#include "protocol/wire.h"
#include "runtime/core/numbers.h"
#include "runtime/device/Device.h"
#include "runtime/storage/amf.h"
#include "runtime/storage/digest.h"

namespace {

constexpr std::string_view KEY = "PaidPurchases";

protocol::PurchaseMessage createMessage(const StoreEvent::Payment& payment)
{
    protocol::PurchaseMessage message;
    message.set_item_id(payment.item->itemId());
    message.set_value(std::uint32_t(payment.item->value()));
    const auto add = [&message](const std::string& text, std::string* (protocol::PurchaseMessage::*field)()) {
        if (!text.empty())
            *(message.*field)() = text;
    };
    switch (PlatformServices::platform()) {
    case protocol::SignInMessage::GOOGLE_PLAY:
        add(payment.purchaseToken, &protocol::PurchaseMessage::mutable_google_play_purchase_token);
        add(payment.signature, &protocol::PurchaseMessage::mutable_google_play_signature);
        break;
    case protocol::SignInMessage::AMAZON_APP_STORE:
        add(payment.userId, &protocol::PurchaseMessage::mutable_amazon_user_id);
        add(payment.receiptId, &protocol::PurchaseMessage::mutable_amazon_receipt_id);
        break;
    case protocol::SignInMessage::APPLE_APP_STORE:
        add(payment.receipt, &protocol::PurchaseMessage::mutable_ios_receipt);
        break;
    case protocol::SignInMessage::FACEBOOK:
        add(payment.facebookPaymentId, &protocol::PurchaseMessage::mutable_facebook_payment_id);
        break;
    }
    return message;
}

/// Who has the token of a purchase could claim it, so statistics get only its mark.
std::string proofForStatistics(const protocol::PurchaseMessage& purchase)
{
    return purchase.has_google_play_purchase_token() ? md5(purchase.google_play_purchase_token())
        : purchase.has_amazon_user_id()              ? purchase.amazon_user_id()
                                                     : purchase.facebook_payment_id();
}

}

PaidPurchases::PaidPurchases() : store_(device.dataFolder)
{
    load();
    Game::addEventListener(StoreEvent::PURCHASE_COMPLETED, {this, &PaidPurchases::onPurchaseCompleted});
    Game::addEventListener(ConnectionManager::SIGN_IN_COMPLETE_EVENT, {this, &PaidPurchases::sendAll});
}

void PaidPurchases::load()
{
    const auto saved = store_.get(KEY);
    for (const Value& each : saved ? readAmf(*saved).values() : std::vector<Value>()) {
        Purchase purchase{readId(each["player"].toText()).value_or(0), {}, each["told"].isSet()};
        if (const Value grantedAt = each["grantedAt"]; grantedAt.isPresent())
            purchase.grantedAt = grantedAt.toUint32();
        protocol::decode(each["purchase"].toText(), purchase.message);
        purchases_.push_back(std::move(purchase));
    }
}

void PaidPurchases::save()
{
    Value list = Value::list();
    for (const Purchase& each : purchases_)
        list.add(Value::object({{"player", std::to_string(each.playerId)},
            {"purchase", Value::bytes(protocol::encode(each.message))}, {"told", each.told},
            {"grantedAt", each.grantedAt ? Value(double(*each.grantedAt)) : Value()}}));
    if (purchases_.empty())
        store_.remove(KEY);
    else
        store_.set(KEY, writeAmf(list));
}

void PaidPurchases::onPurchaseCompleted(const StoreEvent::Payment& payment)
{
    if (!payment.item)
        return sosTrace("No purchase data!", SOSLog::ERROR);
    const protocol::PurchaseMessage message = createMessage(payment);
    const std::string bytes = protocol::encode(message);
    for (const Purchase& each : purchases_)
        if (protocol::encode(each.message) == bytes)
            return; // some stores tell it twice
    purchases_.push_back({playerId_, message});
    save();
    if (Player::current())
        send(message);
}

void PaidPurchases::sendAll()
{
    playerId_ = Player::current()->playerId();
    const std::uint32_t spent = Player::current()->lifetimeValue();
    const auto isSaved = [&](const Purchase& each) {
        return each.playerId == playerId_ && each.grantedAt && *each.grantedAt <= spent;
    };
    if (std::erase_if(purchases_, isSaved))
        save();
    for (Purchase& each : purchases_) {
        if (each.playerId && each.playerId != playerId_)
            continue;
        each.playerId = playerId_;
        each.grantedAt.reset(); // the server has not heard of it, so the player has lost it again
        send(each.message);
    }
}

void PaidPurchases::send(const protocol::PurchaseMessage& purchase)
{
    const Ref<ServerConnection> connection = ServerConnection::current();
    if (!connection || !connection->sendMessage(purchase))
        return;
    const std::string detail = proofForStatistics(purchase);
    gameManager()->analyticsManager()->sendDeltaDNAEvent(
        DDNAStoreTransactionStateEvent(DDNAStoreTransactionStateEvent::PURCHASE_DATA_SENT_TO_SERVER,
            purchase.item_id() + ", " + std::to_string(purchase.value())
                + (detail.empty() ? "" : ", " + detail)));
}

PaidPurchases::Purchase* PaidPurchases::find(std::string_view itemId)
{
    const auto found = std::ranges::find_if(purchases_, [&](const Purchase& each) {
        return each.playerId == playerId_ && !each.grantedAt && each.message.item_id() == itemId;
    });
    return found == purchases_.end() ? nullptr : &*found;
}

void PaidPurchases::granted(std::string_view itemId)
{
    if (Purchase* purchase = find(itemId)) {
        purchase->grantedAt = Player::current()->lifetimeValue();
        save();
    }
}

bool PaidPurchases::refused(std::string_view itemId)
{
    const Purchase* purchase = find(itemId);
    if (!purchase)
        return false;
    purchases_.erase(purchases_.begin() + (purchase - purchases_.data()));
    save();
    return true;
}

bool PaidPurchases::isToBeTold(std::string_view itemId)
{
    Purchase* purchase = find(itemId);
    if (!purchase || purchase->told)
        return false;
    purchase->told = true;
    save();
    return true;
}
