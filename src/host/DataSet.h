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

/// Reads one record in text form. Constants of the protocol may stand where their number is meant.
void readRecord(google::protobuf::Message& record, const std::string& path);
void writeRecord(const google::protobuf::Message& record, const std::string& path);

}
