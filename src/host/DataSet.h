// The tables of the host, read from text files that a person can edit.
#pragma once
#include <host/host.pb.h>

namespace host {

struct DataSet {
    /// The schema checks every file. Throws std::runtime_error with file and line.
    static DataSet load(const std::string& folder);

    protocol::StaticDataMessage staticData;
    World world;
    std::string settings; // JSON; the host adds where it listens
};

/// Adds what a text says to a record. Constants of the protocol may stand where their number is meant.
/// Throws std::invalid_argument with the line and what is wrong there.
void addText(google::protobuf::Message& record, std::string_view text);
/// Does the same with a file, and throws std::runtime_error.
void readRecord(google::protobuf::Message& record, const std::string& path);
void writeRecord(const google::protobuf::Message& record, const std::string& path);

}
