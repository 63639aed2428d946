/*
 * Keeps the copies of each prefab in a stock and builds another only when none is free. There is
 * no list of free copies: the copy's own active flag is the record, which Take switches on and
 * Restore switches off. Both also cancel the copy's pending timer, and OnLateUpdate restores the
 * copies whose time has come. A mark on each copy leads back to its pool.
 */
#include "engine/scene/prefab_pool.h"

#include "engine/scene/binding.h"
#include "engine/scene/prefab.h"

#include <algorithm>

namespace plum {

namespace {

/// Marks a copy with the pool that it belongs to.
struct Pooled : Component {
    explicit Pooled(PrefabPool* home) : pool(home) {}

    Ref<PrefabPool> pool;
};

void RestoreAttached(const SceneObject* copy) {
    for (const Pooled* attached : copy->GetComponentsInChildren<Pooled>()) {
        // The first test keeps the copy's own mark from sending it back into Restore, which would
        // recurse without end.
        if (attached->Owner() != copy && attached->pool) {
            attached->pool->Restore(attached->Owner());
        }
    }
}

} // namespace

REGISTER_COMPONENT(PrefabPool);

SceneObject* PrefabPool::Take(std::string_view prefab, SceneObject* parent) {
    Stock& stock = StockOf(prefab);
    SceneObject* copy = FindFree(stock);
    if (!copy && !(copy = AddCopy(prefab, stock))) {
        return nullptr;
    }

    // A copy that was deactivated directly, not through Restore, may still have a timer that would
    // take it away from its new user.
    CancelTimer(copy);
    copy->SetParent(parent ? parent : Owner());
    // Reset after SetParent, which can rewrite both to keep the world place, and before
    // activation.
    copy->scale = stock.scale;
    copy->rotation = stock.rotation;
    copy->SetActive(true);
    return copy;
}

void PrefabPool::Prepare(std::string_view prefab, int count) {
    Stock& stock = StockOf(prefab);
    // The count is a total that includes copies in use: with 3 present and a count of 5, two are
    // built. A failed build ends the loop.
    while (static_cast<int>(stock.copies.size()) < count && AddCopy(prefab, stock)) {
    }
}

void PrefabPool::Restore(SceneObject* copy) {
    if (!copy) {
        return;
    }

    CancelTimer(copy);
    copy->SetActive(false);
    copy->SetParent(Owner());
    if (restoresAttached) {
        RestoreAttached(copy);
    }
}

void PrefabPool::RestoreAfter(SceneObject* copy, float seconds) {
    CancelTimer(copy);
    timers.push_back({copy, GameClock().Time() + seconds});
}

void PrefabPool::RestoreAll(const std::function<bool(const SceneObject&)>& isSpared) {
    std::vector<Ref<SceneObject>> copies;
    for (const auto& [prefab, stock] : stocks) {
        copies.insert(copies.end(), stock.copies.begin(), stock.copies.end());
    }
    // Works on a snapshot, since restoring may change the stocks. The flag is tested as each
    // copy's turn comes, so one already restored along with another is passed over.
    for (SceneObject* copy : copies) {
        if (copy && copy->IsActiveSelf() && !(isSpared && isSpared(*copy))) {
            Restore(copy);
        }
    }
}

PrefabPool* PrefabPool::HomeOf(const SceneObject* object) {
    const Pooled* mark = object ? object->GetComponent<Pooled>() : nullptr;
    if (!mark) {
        return nullptr;
    }
    return mark->pool;
}

void PrefabPool::OnLateUpdate() {
    // The tolerance is for float seconds that are slightly off a whole number of frames.
    const double now = GameClock().Time() + 1e-4;
    // The search starts afresh each round because Restore erases from the timers itself, which
    // would invalidate an iterator.
    while (true) {
        const auto timer =
            std::ranges::find_if(timers, [now](const Timer& entry) { return entry.due <= now; });
        if (timer == timers.end()) {
            return;
        }

        SceneObject* copy = timer->copy;
        timers.erase(timer);
        Restore(copy);
    }
}

// Creates an empty stock for a new name. The reference stays valid when other stocks are added, as
// a map does not move its elements.
PrefabPool::Stock& PrefabPool::StockOf(std::string_view prefab) {
    const auto stock = stocks.find(prefab);
    return stock != stocks.end() ? stock->second : stocks[std::string(prefab)];
}

SceneObject* PrefabPool::FindFree(Stock& stock) {
    for (size_t tried = 0; tried < stock.copies.size(); ++tried) {
        // Steps before it looks, so the copy found last is tried last: with 3 copies and the
        // cursor at 2, the order is 0, 1, 2.
        stock.cursor = (stock.cursor + 1) % stock.copies.size();
        SceneObject* copy = stock.copies[stock.cursor];
        if (copy && !copy->IsActiveSelf() && !copy->IsDoomed()) {
            return copy;
        }
    }
    return nullptr;
}

SceneObject* PrefabPool::AddCopy(std::string_view prefab, Stock& stock) {
    // Built under an inactive object, so that `OnCreate` does not run until the copy is first taken.
    if (!workshop) {
        workshop = SceneObject::Create("Workshop", Owner());
        workshop->SetActive(false);
    }

    SceneObject* copy = maker ? maker(prefab, workshop) : Instantiate(prefab, workshop);
    if (!copy) {
        return nullptr;
    }

    // The inactive workshop leaves the copy's own flag alone, and that flag is what marks it as
    // free.
    copy->SetActive(false);
    copy->AddComponent<Pooled>(this);
    stock.scale = copy->scale;
    stock.rotation = copy->rotation;
    // Entries of destroyed copies are dropped here. The cursor may then lie past the end, which
    // the modulo in FindFree corrects.
    std::erase(stock.copies, nullptr);
    stock.copies.emplace_back(copy);
    return copy;
}

void PrefabPool::CancelTimer(const SceneObject* copy) {
    std::erase_if(timers, [copy](const Timer& timer) { return timer.copy == copy; });
}

} // namespace plum
