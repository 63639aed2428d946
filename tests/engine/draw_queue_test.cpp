// The queue must give the picture that drawing each polygon in turn would give, with less work.

#include "engine/graphics/device/draw_queue.h"

#include "engine/base/random.h"
#include "engine/graphics/device/device.h"

#include <gtest/gtest.h>

#include <array>

namespace plum {
namespace {

// Draw turns a list of quads into a picture on an offscreen target, either batched or flushed
// after each polygon. A test then compares the two pictures or reads the device's counters. No
// pixels carry over between pictures, as Draw clears the target first.
class DrawQueueTest : public testing::Test {
protected:
    /// No multiple of the tiles' size.
    static constexpr Vec2 kScreen{301, 413};

    struct Quad {
        const Texture* texture = nullptr;
        Pixel color;
        std::array<Vec2, 4> corners;
    };

    static std::array<Vec2, 4> Corners(Vec2 center, Vec2 size, float degrees = 0) {
        const Affine place = Affine::From(center, degrees, size / 2.0f);
        return {place.Point({-1, -1}), place.Point({1, -1}), place.Point({1, 1}), place.Point({-1, 1})};
    }

    Texture Plain(Pixel color) const {
        Bitmap bitmap(1, 1);
        bitmap.At(0, 0) = color;
        return Texture(*device, bitmap);
    }

    /// With `oneByOne` the queue never holds more than one polygon, so it can save nothing.
    Bitmap Draw(const std::vector<Quad>& quads, bool oneByOne = false) {
        device->SetTarget(&screen);
        device->Clear({0, 0, 0, 255});
        for (const Quad& quad : quads) {
            // Both textures of the fixture are opaque, so the colour's alpha alone decides whether
            // a quad hides what lies below. The cover is announced before the quad itself is
            // added, as it concerns those already queued.
            if (quad.color.a == 255 && !oneByOne) {
                device->Cover(quad.corners);
            }
            std::vector<DeviceVertex> corners;
            for (const Vec2 corner : quad.corners) {
                corners.push_back({corner, quad.color, Vec2(0.5f)});
            }
            device->AddPolygon(quad.texture, DeviceBlend::Over, corners);
            if (oneByOne) {
                device->Flush();
            }
        }
        return device->Read({0, 0, screen.Width(), screen.Height()});
    }

    // Alpha is left out, and a channel may be off by up to 3 to allow for rounding. Both bitmaps
    // must have the same size, since one index serves both.
    static int DifferingPixels(const Bitmap& one, const Bitmap& other) {
        int count = 0;
        for (size_t index = 0; index < one.pixels.size(); ++index) {
            const Pixel a = one.pixels[index];
            const Pixel b = other.pixels[index];
            count += std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)}) > 3;
        }
        return count;
    }

    // Must stay above the textures: members are initialised in the order of declaration, and each
    // texture below needs the open device.
    std::shared_ptr<Device> device = Device::OpenOffscreen();
    Texture screen{*device, static_cast<int>(kScreen.x), static_cast<int>(kScreen.y), Texture::Use::Target};
    Texture red = Plain({255, 60, 60, 255});
    Texture blue = Plain({60, 60, 255, 255});
};

TEST_F(DrawQueueTest, RandomPicturesLookAsIfEachPolygonWereDrawnInTurn) {
    // A slanted edge that is cut in two may pass a pixel's middle on the other side.
    constexpr int kPixelsOnEdges = 25;

    Random random(1);
    for (int round = 0; round < 20; ++round) {
        std::vector<Quad> quads;
        for (int index = 0; index < 60; ++index) {
            const auto alpha = static_cast<std::uint8_t>(random.Chance(0.3f) ? 255 : 120);
            const auto channel = [&] { return static_cast<std::uint8_t>(random.Value() * alpha); };
            const Vec2 size = Vec2(random.Value(), random.Value()) * (random.Chance(0.2f) ? 500.0f : 60.0f);
            const Vec2 center = Vec2(random.Value(), random.Value()) * kScreen;
            const float degrees = random.Chance(0.3f) ? 90 * random.Value() : 0;
            // The test of index guards quads.back(), which has no element to return in the first
            // turn. Reusing the exact corners yields stacks of equal shape, which independent
            // random shapes would hardly give.
            const bool liesOnTheLast = index > 0 && random.Chance(0.2f);
            quads.push_back({std::array<const Texture*, 3>{&red, &blue, nullptr}[random.Next() % 3],
                             {channel(), channel(), channel(), alpha},
                             liesOnTheLast ? quads.back().corners : Corners(center, size, degrees)});
        }
        EXPECT_LE(DifferingPixels(Draw(quads), Draw(quads, true)), kPixelsOnEdges) << "round " << round;
    }
}

TEST_F(DrawQueueTest, AlternatingTexturesShareDrawCallsUnlessTheyOverlap) {
    // Squares 10 wide at steps of 30 stay apart, so the five of each texture can share a call, 2
    // in total. At steps of 1 each overlaps the next, so the order must be kept and the
    // alternating textures cost 10 calls.
    for (const auto& [step, calls] : {std::pair(30.0f, 2), std::pair(1.0f, 10)}) {
        std::vector<Quad> quads;
        for (int index = 0; index < 10; ++index) {
            quads.push_back(
                {index % 2 ? &red : &blue, {99, 99, 99, 99}, Corners(Vec2(10 + step * index), Vec2(10))});
        }
        const int before = device->DrawCalls();
        Draw(quads);
        EXPECT_EQ(device->DrawCalls() - before, calls);
    }
}

TEST_F(DrawQueueTest, WhatIsHiddenIsNotFilledAndTwoShadesAreFilledAsOne) {
    const Pixel opaque{255, 255, 255, 255};
    const Pixel shade{0, 0, 0, 100};
    const auto whole = Corners(kScreen / 2.0f, kScreen);
    const auto leftHalf = Corners({kScreen.x / 4, kScreen.y / 2}, {kScreen.x / 2, kScreen.y});

    device->CountOnly();
    Draw({{&red, opaque, whole},
          {&blue, opaque, whole},
          {nullptr, shade, whole},
          {nullptr, shade, whole},
          {&red, opaque, leftHalf}});
    // Counted in screens, the first red quad is hidden by blue and costs 0, blue keeps only the
    // right half for 0.5, the two shades together cost 0.5 there, and the red left half costs 0.5,
    // which makes 1.5.
    EXPECT_NEAR(device->PixelsFilled() / (kScreen.x * kScreen.y), 1.5, 0.05);
}

} // namespace
} // namespace plum
