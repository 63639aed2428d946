#pragma once

#include "boards/picture_set.h"
#include "engine/scene/binding.h"
#include "engine/tween/tween.h"
#include "match3/engine/level_member.h"

#include <array>

namespace plum {

class SpriteRenderer;

enum class LineType {
    LineX,
    LineY,
    CrossLT,
    CrossRT
};

/// The beams and shots of the line abilities, and the charge and the big shots of a bomb's pairs. It changes
/// nothing on the board, and returns to the pool by itself. Beams and shots are drawn pointing up.
class LineEffect : public Component, public LevelMember {
public:
    /// A beam without a colour takes one at random.
    void LineXEffect(Vec3 position, ColorType color);
    void LineYEffect(Vec3 position, ColorType color);
    /// `bonus` is the short, quick form of bonus time.
    void LineCEffect(Vec3 position, ColorType color, bool bonus);

    /// The wind-up before the big shots, upright or diagonal. `LineShotBigEffect` must follow: it returns the
    /// effect to the pool.
    void CombineBrust_Sprite1(Vec3 position, bool cross);
    /// A second wind-up, which continues from the open arms of the first.
    void CombineBrust_Sprite2(Vec3 position, bool cross);
    /// Two big shots along one line; without a colour they show nothing.
    void LineShotBigEffect(Vec3 position, ColorType color, LineType line);

private:
    void OnShow() override;

    void Place(Vec3 position, float depth);
    void Fire(Vec3 position, ColorType color, std::initializer_list<LineType> lines, bool bonus);
    void ShowBeam(SpriteRenderer* beam, float length, float seconds);
    void Launch(SceneObject* shot, Vec2 direction, float from, float to, float seconds);
    Tween ScaleArms(int count, float length, Ease ease);

    PictureSet m_ListLineSpr;
    PictureSet m_ListLineShotSpr;

    /// Indexed by `LineType`, and turned that way already.
    std::array<Ref<SpriteRenderer>, 4> beams;
    std::array<Ref<SceneObject>, 4> shots;
    std::array<Ref<SpriteRenderer>, 4> bigShots;
    /// The charge, the holder that turns it, and its arms: left, right, top, bottom.
    Ref<SceneObject> m_bigLineShot;
    Ref<SceneObject> m_bigShotPosition;
    std::array<Ref<SceneObject>, 4> arms;

    /// How long a beam grows, as a multiple of its picture, and for how many seconds.
    float scale_y = 30;
    float scale_time = 1.2f;
    float scale_y_bonus = 7;
    float scale_time_bonus = 0.6f;
    /// How far a shot flies, and for how many seconds.
    float shotmove = 7;
    float shottime = 0.78f;
    float shotmove_small = 1.4f;
    float shottime_small = 0.2f;
    /// How far behind the centre a big shot starts.
    float shotBig_gap = 0.4f;

    FIELDS(LineEffect, m_ListLineSpr, m_ListLineShotSpr, beams, shots, bigShots, m_bigLineShot,
           m_bigShotPosition, arms, scale_y, scale_time, scale_y_bonus, scale_time_bonus, shotmove, shottime,
           shotmove_small, shottime_small, shotBig_gap);
};

} // namespace plum
