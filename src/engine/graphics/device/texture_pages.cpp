#include "engine/graphics/device/texture_pages.h"

#include <algorithm>
#include <numeric>
#include <utility>

namespace plum {
namespace {

/// In texels. Places begin at multiples of it.
constexpr int kColumnWidth = 8;
constexpr int kSparePageSide = 1024;

int ColumnsFor(int texels) {
    return (texels + kColumnWidth - 1) / kColumnWidth;
}

} // namespace

void TexturePages::Reserve(Device& device) {
    if (pages.empty()) {
        AddPage(device, width, height);
    }
}

void TexturePages::BeginFrame() {
    isFresh = std::exchange(isFull, false);
    if (isFresh) {
        Clear();
    }
}

void TexturePages::Clear() {
    ++generation;
    if (!pages.empty()) {
        pages.resize(1);
        std::ranges::fill(pages.front().depths, 0);
    }
}

void TexturePages::MakeRoom() {
    if (!pages.empty()) {
        const std::vector<int>& depths = pages.front().depths;
        isFull |=
            pages.size() > 1 || std::reduce(depths.begin(), depths.end()) > std::ssize(depths) * height / 2;
    }
}

TexturePages::Place TexturePages::Add(Device& device, int placeWidth, int placeHeight) {
    Reserve(device);
    for (Page& page : pages) {
        if (const std::optional<Place> place = Fit(page, placeWidth, placeHeight)) {
            return *place;
        }
    }

    // The limit grows to what one frame needs; otherwise the pages would be cleared every frame.
    isFull |= !isFresh;
    Page& spare = AddPage(device, std::max(ColumnsFor(placeWidth) * kColumnWidth, kSparePageSide),
                          std::max(placeHeight, kSparePageSide));
    return *Fit(spare, placeWidth, placeHeight);
}

std::optional<TexturePages::Place> TexturePages::TryAdd(Device& device, int placeWidth, int placeHeight) {
    if (isFresh) {
        return Add(device, placeWidth, placeHeight);
    }

    Reserve(device);
    for (Page& page : pages) {
        if (const std::optional<Place> place = Fit(page, placeWidth, placeHeight)) {
            return place;
        }
    }
    isFull = true;
    return std::nullopt;
}

TexturePages::Page& TexturePages::AddPage(Device& device, int pageWidth, int pageHeight) {
    return pages.emplace_back(Page{std::make_unique<Texture>(device, pageWidth, pageHeight, use),
                                   std::vector<int>(pageWidth / kColumnWidth)});
}

/// Takes the highest place that is wide enough.
std::optional<TexturePages::Place> TexturePages::Fit(Page& page, int placeWidth, int placeHeight) {
    const int columns = ColumnsFor(placeWidth);
    int bestColumn = -1;
    int bestDepth = page.texture->Height() - placeHeight + 1;
    for (int column = 0; column + columns <= std::ssize(page.depths); ++column) {
        const auto first = page.depths.begin() + column;
        if (*first < bestDepth) {
            if (const int depth = *std::max_element(first, first + columns); depth < bestDepth) {
                bestColumn = column;
                bestDepth = depth;
            }
        }
    }
    if (bestColumn < 0) {
        return std::nullopt;
    }

    std::fill_n(page.depths.begin() + bestColumn, columns, bestDepth + placeHeight);
    return Place{page.texture.get(), {bestColumn * kColumnWidth, bestDepth, placeWidth, placeHeight}};
}

} // namespace plum
