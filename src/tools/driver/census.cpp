#include "tools/driver/census.h"

#include "engine/base/listener_tally.h"
#include "engine/scene/scene_object.h"
#include "engine/time/routine_scheduler.h"
#include "engine/tween/tween_state.h"

#include <malloc.h>

#ifdef __SANITIZE_ADDRESS__
extern "C" size_t __sanitizer_get_current_allocated_bytes();
#endif

namespace plum {

namespace {

size_t HeapBytes() {
#ifdef __SANITIZE_ADDRESS__
    return __sanitizer_get_current_allocated_bytes();
#else
    const struct mallinfo2 heap = mallinfo2();
    return heap.uordblks + heap.hblkhd;
#endif
}

void CountTrees(const std::vector<SceneObject*>& objects, Census& census) {
    for (const SceneObject* object : objects) {
        ++census.objects;
        census.components += static_cast<int>(object->Components().size());
        CountTrees(object->Children(), census);
    }
}

} // namespace

Census Census::Take() {
    Census census;
    CountTrees(RootObjects(), census);
    census.listeners = ListenerTally::Count();
    census.routines = RoutineScheduler::Current().Count();
    TweenRunner::Current().ForEach([&census](TweenState&) { ++census.tweens; });
    census.heapBytes = HeapBytes();
    return census;
}

} // namespace plum
