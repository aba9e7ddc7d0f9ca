// Varies the host's tables, since the game has to work with those of any operator.
#pragma once
#include "host/DataSet.h"

#include <google/protobuf/text_format.h>
#include <nlohmann/json.hpp>
#include <regex>

/// How the tables differ from the host's own. Mismatched tables lack some rows that others refer to, such as a customizer
/// that an offer sells.
enum class Tables { own, few, many, free, missing, mismatched };

class TableVariation {
public:
    /// `upTo` returns a random number below its argument.
    TableVariation(Tables kind, std::function<int(std::size_t)> upTo)
        : kind_(kind), upTo_(std::move(upTo)) { }

    /// Changes the static data and the settings file.
    void apply(host::DataSet& data) const
    {
        switch (kind_) {
        case Tables::own:
            break;
        case Tables::many:
            addRows(data.staticData);
            break;
        case Tables::free:
            clearPrices(data);
            break;
        case Tables::few:
        case Tables::missing:
        case Tables::mismatched:
            removeRows(data.staticData);
            removeStoreItems(data.settings);
        }
    }

private:
    static std::string textOf(const google::protobuf::Message& tables)
    {
        std::string text;
        google::protobuf::TextFormat::PrintToString(tables, &text);
        return text;
    }

    /// Adds two copies of each collection, customizer and quest, with other ids.
    static void addRows(protocol::StaticDataMessage& tables)
    {
        protocol::StaticDataMessage rows;
        *rows.mutable_collection_data() = tables.collection_data();
        *rows.mutable_customcards() = tables.customcards();
        *rows.mutable_customdaubicons() = tables.customdaubicons();
        *rows.mutable_customvoiceovers() = tables.customvoiceovers();
        *rows.mutable_customizationsets() = tables.customizationsets();
        *rows.mutable_quests() = tables.quests();
        for (const char* suffix : {"00", "0000"}) {
            const std::string text = std::regex_replace(
                textOf(rows), std::regex("(id|Id): [0-9]+|uid: \"\\w+"), std::string("$&") + suffix);
            host::addText(tables, text);
        }
    }

    static void clearPrices(host::DataSet& data)
    {
        const std::string text = textOf(data.staticData);
        data.staticData.Clear();
        host::addText(data.staticData,
            std::regex_replace(text, std::regex("(price|conversion|millis_to_open): [0-9.]+"), "$1: 0"));
        data.settings = std::regex_replace(data.settings, std::regex("\"price\": [0-9.]+"), "\"price\": 0");
        for (auto& tournament : *data.world.mutable_tournaments())
            tournament.set_tier(0); // the price of a card
    }

    void removeRows(protocol::StaticDataMessage& tables) const
    {
        const auto* values = tables.GetReflection();
        std::vector<const google::protobuf::FieldDescriptor*> fields;
        values->ListFields(tables, &fields);
        for (const auto* field : fields) {
            if (!field->is_repeated())
                continue;
            const int size = values->FieldSize(tables, field);
            auto [begin, end] = rowsToRemove(size);
            if (begin < end && (field->name() == "levels" || field->name() == "stakes"))
                std::tie(begin, end) = std::pair(std::max(begin, 2), size); // no game works without the first
            for (int row = end; row < size; ++row)
                values->SwapElements(&tables, field, begin + row - end, row);
            for (int row = begin; row < end; ++row)
                values->RemoveLast(&tables, field);
        }
    }

    void removeStoreItems(std::string& settings) const
    {
        auto document = nlohmann::json::parse(settings);
        for (auto& list : document)
            if (list.is_array()) {
                const auto [begin, end] = rowsToRemove(int(list.size()));
                list.erase(list.begin() + begin, list.begin() + end);
            }
        settings = document.dump();
    }

    /// Returns the range of rows to remove from a table of this size.
    std::pair<int, int> rowsToRemove(int size) const
    {
        if (kind_ == Tables::few)
            return {(size + 3) / 4, size};
        if (kind_ == Tables::missing)
            return {0, upTo_(2) ? size : 0};
        const int begin = upTo_(std::size_t(size) + 1);
        return {begin, begin + upTo_(std::size_t(size - begin) + 1)};
    }

    Tables kind_;
    std::function<int(std::size_t)> upTo_;
};
