#pragma once

#include "engine/base/event.h"
#include "engine/ui/scroll_view.h"

namespace plum {

/// A horizontal scroll view that comes to rest with one page in its middle.
///
/// The pages are the active children of the content; the view lines them up itself. One swipe turns one page.
class PageView : public ScrollView {
public:
    PageView();

    int PageCount() const;

    /// The page that is shown, or that it is sliding to.
    int CurrentPage() const { return page; }

    /// Slides to a page.
    void GoToPage(int index);
    void NextPage();
    void PreviousPage();
    /// Jumps to a page without sliding.
    void SetStartingPage(int index);

    /// Raised late in the frame in which the current page changed, for any reason.
    Event<int> pageChanged;

private:
    void OnLateUpdate() override;
    void OnDragEnd(const PointerEvent& event) override;
    bool OnWheel(const PointerEvent& event) override;
    void Coast() override;
    void Measure() override;

    float Stride() const;

    /// From the middle of one page to the next; 0 is the width of the view.
    float pageWidth = 0;

    FIELDS_EXTENDING(PageView, ScrollView, pageWidth);
    HANDLERS(NextPage, PreviousPage);

    int page = 0;
    int reportedPage = 0;
};

} // namespace plum
