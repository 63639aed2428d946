#pragma once

// What all local stand-ins share: one settings file, one journal, and answers that come later.

#include "engine/base/ref.h"
#include "engine/data/fields.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace plum {

/// `fails`: it answers with an error. `slow`: it works, after `slowSeconds`. `offline`: it cannot be reached.
/// `silent`: it never answers.
NAMED_ENUM(ServiceMode, works, fails, slow, offline, silent);

/// How the stand-ins behave: `assets/data/services.json`, overridden by the keys of a `services.json` in the
/// data folder. It may be changed while the game runs.
struct StandInSettings {
    static StandInSettings& Instance();

    /// By the stand-in's name; the default is `works`. If "connectivity" is offline, so is every stand-in
    /// that needs the internet.
    std::map<std::string, ServiceMode> modes;
    float slowSeconds = 5;
    /// What the remote-configuration server sets.
    Json remoteValues = Json::Map();
    /// Further switches, as a map for each stand-in's name.
    Json options = Json::Map();

    /// Overrides the settings with the keys of `changes`; maps are merged.
    bool Apply(const Json& changes, std::string_view origin);

    FIELDS(StandInSettings, modes, slowSeconds, remoteValues, options);
};

/// Everything that was sent to an outside service in this run, also written to `journal.txt` in the data
/// folder.
class Journal {
public:
    struct Entry {
        std::string service;
        std::string name;
        Json details;
    };

    static Journal& Instance();

    void Add(Entry entry);

    const std::vector<Entry>& Entries() const { return entries; }

    /// The details of all entries of that service and name, oldest first.
    std::vector<Json> Find(std::string_view service, std::string_view name) const;

private:
    std::vector<Entry> entries;
    bool fileStarted = false;
    bool fileWritable = true;
};

/// The base class of every stand-in, in addition to the interface that it implements.
class StandIn : public Object {
public:
    enum class Reach {
        Internet,
        OnDevice
    };

    explicit StandIn(std::string serviceName, Reach serviceReach = Reach::Internet);

protected:
    ServiceMode Mode() const;
    /// Whether the mode is `works` or `slow`.
    bool Succeeds() const;
    /// This stand-in's entry in the settings' `options`; null when it is not set.
    const Json& Option(std::string_view key) const;

    /// Calls `answer` once, at the start of a later frame, even while an ad holds the game. The delay is
    /// `seconds`, or longer in the mode `slow`. It is never called in the mode `silent`, or after this
    /// stand-in is destroyed.
    void AnswerLater(std::function<void()> answer, float seconds = 0) const;
    /// On a later frame, whatever the mode: for the second step of an answer that is already on its way.
    void AnswerSoon(std::function<void()> answer) const;
    /// Pauses and resumes the game, as a phone does when a card of its store has covered it.
    static void CoverGame();
    /// Writes a line into the journal.
    void Note(std::string what, Json details = {}) const;
    /// Where this stand-in may keep a file of its own.
    std::string FilePath(std::string_view fileName) const;

private:
    std::string name;
    Reach reach;
};

} // namespace plum
