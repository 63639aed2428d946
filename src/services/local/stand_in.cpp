#include "services/local/stand_in.h"

#include "engine/base/files.h"
#include "engine/data/resources.h"
#include "engine/game.h"
#include "services/callback.h"

#include <cmath>

namespace plum {

namespace {

constexpr auto kShippedSettings = "data/services";
constexpr auto kSettingsFile = "services.json";
constexpr auto kJournalFile = "journal.txt";
/// The limit in memory; the file keeps all entries.
constexpr size_t kMostJournalEntries = 2000;
constexpr auto kConnectivity = "connectivity";

std::string InDataFolder(std::string_view fileName) {
    return fmt::format("{}/{}", Game::Current().Options().dataFolder, fileName);
}

// Merges maps key by key and replaces everything else, lists included. Laying {"a": {"y": 2}} over
// {"a": {"x": 1}} gives {"a": {"x": 1, "y": 2}}.
void LayOver(Json& base, const Json& changes) {
    for (const auto& [key, change] : changes.Members()) {
        Json* present = base.Find(key);
        if (present && present->IsMap() && change.IsMap()) {
            LayOver(*present, change);
        } else {
            base.Set(key, change);
        }
    }
}

struct LoadedSettings {
    LoadedSettings() {
        settings.Apply(resources::LoadJson(kShippedSettings), kShippedSettings);

        const std::string path = InDataFolder(kSettingsFile);
        if (const std::optional<std::string> text = files::Read(path)) {
            std::string error;
            if (const std::optional<Json> changes = Json::Parse(*text, &error)) {
                settings.Apply(*changes, path);
            } else {
                // A file that cannot be parsed is logged and skipped, and the shipped settings
                // stay in force.
                LogError("{}: {}", path, error);
            }
        }
    }

    StandInSettings settings;
};

/// Answers that are not due yet. It counts frames itself, because the game's clock stops during an ad.
class AnswerQueue : public Object {
public:
    AnswerQueue() {
        // After the inbox, so that the game hears of an answer one frame after it was due.
        PerGame<ServiceInbox>();
        Game::Current().frameBegan.Add(this, &AnswerQueue::OnFrame);
    }

    void Add(float seconds, std::function<void()> answer) {
        // One frame is taken off for the inbox. The minimum of 1 means that an answer added while
        // the queue is being emptied waits for the next frame, so the loop in OnFrame always ends.
        const int64_t frames = std::max<int64_t>(1, std::lround(seconds * kTicksPerSecond) - 1);
        pending.emplace(frame + frames, std::move(answer));
    }

private:
    void OnFrame() {
        ++frame;
        while (!pending.empty() && pending.begin()->first <= frame) {
            // Taken out of the queue before it runs, because an answer may add further ones.
            // Answers due in the same frame run in the order they were added.
            const auto due = pending.extract(pending.begin());
            Guarded("service answer", due.mapped());
        }
    }

    int64_t frame = 0;
    std::multimap<int64_t, std::function<void()>> pending;
};

ServiceMode ListedMode(const std::string& service) {
    const auto& modes = StandInSettings::Instance().modes;
    const auto entry = modes.find(service);
    // A service that the settings do not list works.
    return entry == modes.end() ? ServiceMode::works : entry->second;
}

} // namespace

StandInSettings& StandInSettings::Instance() {
    return PerGame<LoadedSettings>().settings;
}

bool StandInSettings::Apply(const Json& changes, std::string_view origin) {
    // Changes are laid over the current values and the whole is read back, so a partial change
    // such as a single mode leaves the other settings as they were.
    Json merged = ToJson(*this);
    LayOver(merged, changes);
    return FromJson(*this, merged, origin, ReadContext::Mode::Strict);
}

Journal& Journal::Instance() {
    return PerGame<Journal>();
}

void Journal::Add(Entry entry) {
    const std::string details = entry.details.IsNull() ? "" : " " + entry.details.Dump();
    // The line is built first, because the entry is moved into the list below.
    const std::string line =
        fmt::format("{:8.2f} {} {}{}\n", GameClock().RealTime(), entry.service, entry.name, details);
    if (entries.size() >= kMostJournalEntries) {
        // Drops the oldest half at once: at 2000 entries, 1000 go and the new one makes 1001. Find
        // no longer sees the dropped ones.
        entries.erase(entries.begin(), entries.begin() + kMostJournalEntries / 2);
    }
    entries.push_back(std::move(entry));

    const std::string path = InDataFolder(kJournalFile);
    // The first entry removes the journal of an earlier run, so the file holds only the current
    // one.
    if (!std::exchange(fileStarted, true)) {
        files::Remove(path);
    }
    // After one failed write the file is no longer used. The journal is not important enough to report that.
    fileWritable = fileWritable && files::Append(path, line);
}

std::vector<Json> Journal::Find(std::string_view service, std::string_view name) const {
    std::vector<Json> found;
    for (const Entry& entry : entries) {
        if (entry.service == service && entry.name == name) {
            found.push_back(entry.details);
        }
    }
    return found;
}

StandIn::StandIn(std::string serviceName, Reach serviceReach)
    : name(std::move(serviceName)), reach(serviceReach) {}

ServiceMode StandIn::Mode() const {
    // The connectivity mode `offline` overrides the service's own mode, even `silent` or `fails`,
    // but only for services that reach the internet. Its other modes affect no other service.
    const bool cutOff = reach == Reach::Internet && ListedMode(kConnectivity) == ServiceMode::offline;
    return cutOff ? ServiceMode::offline : ListedMode(name);
}

bool StandIn::Succeeds() const {
    return Mode() == ServiceMode::works || Mode() == ServiceMode::slow;
}

const Json& StandIn::Option(std::string_view key) const {
    return StandInSettings::Instance().options[name][key];
}

void StandIn::AnswerLater(std::function<void()> answer, float seconds) const {
    if (Mode() == ServiceMode::silent) {
        // The callback is dropped for good, so the caller gets no answer at all, not even a
        // failure.
        return;
    }
    if (Mode() == ServiceMode::slow) {
        seconds += StandInSettings::Instance().slowSeconds;
    }
    PerGame<AnswerQueue>().Add(seconds, WhileAlive(this, std::move(answer)));
}

// Ignores the mode: the answer comes on the next frame even from a service that is silent or slow.
void StandIn::AnswerSoon(std::function<void()> answer) const {
    PerGame<AnswerQueue>().Add(0, WhileAlive(this, std::move(answer)));
}

void StandIn::CoverGame() {
    // Both calls happen within the same frame, so the game goes through a pause and a resume
    // without standing still.
    Game::Current().SetPaused(true);
    Game::Current().SetPaused(false);
}

void StandIn::Note(std::string what, Json details) const {
    Journal::Instance().Add({name, std::move(what), std::move(details)});
}

std::string StandIn::FilePath(std::string_view fileName) const {
    return InDataFolder(fileName);
}

} // namespace plum
