#pragma once

#include "runtime/core/Class.h"

/// Answers overtake each other. This keeps what newer ones have told of the backend's records for as long as
/// older ones can still come.
class NewestRecords {
public:
    /// The record as it is by now: what a newer answer has told of it stands in place of what this one tells,
    /// key by key. Without a time (the backend's, ms) it is as told. Without an id it has its own.
    Value complete(const Class& type, const Value& record, double time, const QString& id = {});
    /// No older answer can come any more.
    void forget() { m_told.clear(); }

private:
    struct Telling {
        double time;
        Ref<Dict> record;
    };
    std::map<std::pair<const Class*, QString>, std::vector<Telling>> m_told; // by id; the oldest first
};
