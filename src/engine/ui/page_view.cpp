/*
 * Slides a scroll view to whole pages. The end of a swipe, the wheel and `GoToPage` merely choose
 * the number in `page`; while no finger drags, `Coast` then eases `offset.x` towards that page,
 * frame by frame. `Measure` has to run before a jump or a placement, because the base derives its
 * range from the content width set there. `OnLateUpdate` compares `page` with `reportedPage` after
 * the movement, so several changes within one frame raise one event.
 */
#include "engine/ui/page_view.h"

#include <cmath>

namespace plum {

REGISTER_COMPONENT(PageView);

namespace {

/// A swipe this fast, in canvas units a second, or this long, in pages, turns the page.
constexpr float kTurningSpeed = 500;
constexpr float kTurningDistance = 0.2f;
/// The share of the way to its page that is left after one frame.
constexpr float kDistanceKept = 0.82f;

} // namespace

PageView::PageView() {
    horizontal = true;
    vertical = false;
}

int PageView::PageCount() const {
    return content ? static_cast<int>(std::ranges::count_if(content->Children(), &SceneObject::IsActiveSelf))
                   : 0;
}

void PageView::GoToPage(int index) {
    page = std::clamp(index, 0, std::max(PageCount() - 1, 0));
}

void PageView::NextPage() {
    GoToPage(page + 1);
}

void PageView::PreviousPage() {
    GoToPage(page - 1);
}

void PageView::SetStartingPage(int index) {
    GoToPage(index);
    Measure();
    JumpTo({page * Stride(), 0});
}

void PageView::OnLateUpdate() {
    Measure();
    ScrollView::OnLateUpdate();

    if (page != reportedPage) {
        reportedPage = page;
        pageChanged.Raise(page);
    }
}

void PageView::OnDragEnd(const PointerEvent& event) {
    ScrollView::OnDragEnd(event);

    const float place = offset.x / Stride();
    const float moved = place - grabOffset.x / Stride();
    const bool thrown = std::abs(velocity.x) > kTurningSpeed;
    if (thrown || std::abs(moved) > kTurningDistance) {
        // The speed outranks the distance: pulled from page 1 to 1.3 and then flicked back, the
        // view takes the floor, 1, and stays.
        const bool forwards = thrown ? velocity.x > 0 : moved > 0;
        const int reached = static_cast<int>(forwards ? std::ceil(place) : std::floor(place));
        // A page may be much narrower than the screen, so one swipe can pass several.
        const int from = static_cast<int>(std::lround(grabOffset.x / Stride()));
        GoToPage(std::clamp(reached, from - 1, from + 1));
    }
}

bool PageView::OnWheel(const PointerEvent& event) {
    if (interactable) {
        GoToPage(page + (event.wheel < 0 ? 1 : -1));
    }
    return interactable;
}

void PageView::Coast() {
    const float goal = page * Stride();
    const float distance = offset.x - goal;
    // The last half unit is dropped at once, as a shrinking remainder would never quite reach 0.
    offset.x = goal + (std::abs(distance) > 0.5f ? distance * kDistanceKept : 0);
}

void PageView::Measure() {
    if (!content) {
        return;
    }

    const float viewWidth = Owner()->RectSize().x;
    const float span = std::max(PageCount() - 1, 0) * Stride();
    content->anchorMin.x = content->anchorMax.x = 0.5f;
    content->size.x = viewWidth + span;

    // Three pages with a stride of 400 sit at -400, 0 and 400, so an offset of `page * Stride()`
    // centres each.
    float middle = -span / 2;
    for (SceneObject* child : content->Children()) {
        if (child->IsActiveSelf()) {
            child->position.x = middle;
            middle += Stride();
        }
    }
}

float PageView::Stride() const {
    // At least 1, because `OnDragEnd` divides by it.
    return std::max(pageWidth > 0 ? pageWidth : Owner()->RectSize().x, 1.0f);
}

} // namespace plum
