#include "runtime/device/Billing.h"

#include "runtime/core/log.h"
#include "runtime/core/random.h"
#include "runtime/core/shared.h"
#include "runtime/device/Device.h"
#include "runtime/storage/EncryptedStore.h"
#include "runtime/storage/digest.h"
#include "runtime/storage/json.h"

namespace {

/// Editions can share a data folder, and each must see only its own purchases.
const char* storageKey()
{
    return device.edition == Edition::ios ? "IosPurchases" : "Purchases";
}

void save(const std::vector<Purchase>& purchases)
{
    Value list = Value::list();
    for (const Purchase& each : purchases)
        list.add(Value::object({{"item", each.itemId}, {"order", each.orderId}, {"token", each.token},
            {"signature", each.signature}, {"user", each.userId}}));
    EncryptedStore(device.dataFolder).set(storageKey(), jsonText(list));
}

}

void Billing::init(std::vector<std::string> productIds, const Callback<bool, const std::string&>& done)
{
    products_ = std::move(productIds);
    done(true, std::to_string(products_.size()) + " products");
}

void Billing::buy(
    const std::string& itemId, const std::string& details, Callback<const std::optional<Purchase>&> done)
{
    if (sheet_)
        sheet_->answer(false);
    const auto answered = [this, itemId, done = std::move(done)](bool yes) {
        sheet_ = nullptr;
        logLine(itemId + (yes ? " has been paid for" : " is not bought"), "INFO");
        done(yes ? std::optional(pay(itemId)) : std::nullopt);
    };
    const std::string text =
        details + (details.empty() ? "" : "\n") + "This is a test store. No money is charged.";
    const auto& titles = shared<ProductTitles>()->byId;
    const auto title = titles.find(itemId);
    const std::string name = title == titles.end() ? itemId : title->second;
    sheet_ = make<Sheet>(Sheet::Content{"Buy " + name + "?", text, "PAY"}, Callback<bool>(this, answered));
}

Purchase Billing::pay(const std::string& itemId) const
{
    Purchase purchase{itemId, "LOCAL." + md5(secretBytes(16)), md5(secretBytes(16)) + md5(secretBytes(16)),
        base64(secretBytes(32)), "local-player"};
    std::vector<Purchase> all = purchases();
    all.push_back(purchase);
    save(all);
    return purchase;
}

std::vector<Purchase> Billing::purchases() const
{
    std::vector<Purchase> all;
    for (const Value& each :
        parseJson(EncryptedStore(device.dataFolder).get(storageKey()).value_or("[]")).values())
        all.push_back({each["item"].toText(), each["order"].toText(), each["token"].toText(),
            each["signature"].toText(), each["user"].toText()});
    return all;
}

void Billing::consume(const std::string& token)
{
    std::vector<Purchase> all = purchases();
    if (std::erase_if(all, [&](const Purchase& each) { return each.token == token; }))
        save(all);
}
