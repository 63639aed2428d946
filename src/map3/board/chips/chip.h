#pragma once

#include "boards/activity.h"
#include "core/util/board_sides.h"
#include "engine/scene/binding.h"
#include "engine/tween/tween.h"
#include "map3/board/input/animation_object.h"
#include "map3/board/level/map_enums.h"
#include "map3/play/loop/map_member.h"

#include <array>
#include <functional>

namespace plum {

class ClipRect;
class PieceSprite;
class Slot;
class SlotForChip;
enum class SpawnStringBlockType;

enum class SwapDiagonalType {
    None,
    Right,
    Left
};

/// The piece in one cell of the map board. It falls towards its cell by itself, and removes itself when it is
/// crushed.
///
/// A chip comes from the pool "Blocks" and is a child of its cell, so it rests at the local position (0, 0).
/// It counts as falling from the moment it is taken until it is first seen at rest. When it returns to the
/// pool it leaves its cell and lets go of the activity counters, whatever it was doing.
class Chip : public AnimationObject, protected MapMember {
public:
    static constexpr float acceleration = 2000;
    static constexpr float velocityLimit = 1000;
    /// Seconds of the flight into a new special chip.
    static constexpr float combineBombDuration = 0.2f;
    static constexpr Vec2 dropScale{1.05f, 1.2f};
    static constexpr Vec2 baseScale{1.1f, 1.1f};
    /// Of the teleport's lightning, by colour id.
    static constexpr std::array<Color, 6> colors{{{0.75f, 0.3f, 0.3f, 1},
                                                  {0.3f, 0.75f, 0.3f, 1},
                                                  {0.3f, 0.5f, 0.75f, 1},
                                                  {0.75f, 0.75f, 0.3f, 1},
                                                  {0.75f, 0.3f, 0.75f, 1},
                                                  {0.75f, 0.6f, 0.3f, 1}}};

    /// Null while it is in no cell.
    Slot* Cell() const;

    bool IsAtRest() const { return Owner()->position.x == 0 && Owner()->position.y == 0; }

    /// Whether it may be part of a match now. While anything falls, only chips that have settled may.
    bool IsMatchable() const;

    /// Its weight in a match, by `powerId`.
    int GetPotential() const { return GetPotential(powerId); }

    static int GetPotential(int power);

    /// Asks for the animated swap with the neighbour on that side.
    void Swap(Side side);
    /// Leaves its cell, which is empty afterwards.
    void ParentRemove();
    /// Stands in a cell without becoming its chip, for the bomb or effect that ends a candy's roll.
    void BorrowCell(Slot& cell);

    /// A crush has reached it. A block in its cell takes the hit in its place, unless that is ignored.
    void DestroyChip(int fromCrushId = -1, Side crushDir = Side::Null, bool ignoreBlockCrush = false);
    /// Removes it without setting it off. With `enableCollect` it still counts for the goal of its colour.
    void HideChip(bool enableCollect = true);
    /// Flies into the special chip that is made in that cell, and is gone.
    void CombineBomb(int toX, int toY);
    void ReturnToPool();

    /// Plays the effect of being made by a match.
    virtual void ShowCreateEffect();
    /// Crushes pass it by for at most that long, and only while the board is busy.
    void SetMutekiTime(float seconds);
    /// For a new chip that starts outside the board, on that side of its cell: shows only what has come in.
    void ClipAtEntrance(Side from);
    /// Plays the reaction to a tap.
    void OnClick();
    /// Wiggles as a hint, until the level's event count is no longer `eventCount`.
    void LookAtMe(int eventCount);

    /// It is being removed by a match or a crush, and keeps the board busy.
    bool IsMatching() const { return matchingHold.IsHeld(); }

    ChipType chipType = ChipType::None;
    /// The colour, 0 to 5. A negative id keeps it out of every match.
    int id = -1;
    int powerId = 0;
    Ref<SlotForChip> parentSlot;
    /// The stamp of the swap that brought it here.
    int movementID = 0;
    SwapDiagonalType swapDirection = SwapDiagonalType::None;

    bool destroyable = true;
    bool destroying = false;
    /// False while it is being made or removed: it neither falls nor matches.
    bool canMove = true;
    /// It is falling, at `velocity` units a second.
    bool move = false;
    float velocity = 1;
    /// Invulnerable.
    bool isMuteki = false;
    /// It is flying into a new special chip.
    bool isCombineBomb = false;
    /// It was made by a candy's roll, and only borrows its cell.
    bool isCandyMix = false;
    bool isLockOnCrowMove = false;
    /// The magical crow that is about to remove it.
    Ref<Component> targetAttakMagicCrow;
    /// A push motion, which nothing starts yet. A depth of -1 means that it has no anchor.
    Vec3 impulse{0};
    Vec3 impulsParent{0, 0, -1};

    /// Seconds before its flight to the goal panel starts.
    float collectDelayTime = 0;
    /// Called once, as it returns to the pool, while it still stands in its place.
    std::function<void()> CrushAction;

    FIELDS(Chip, id, powerId);

protected:
    explicit Chip(ChipType type) : chipType(type) {}

    void OnLoaded() override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

    /// It is going back to the pool during play, and not because its scene ends.
    virtual void OnReturn() {}

    /// What a crush does to this kind. By default the chip counts for its goal and `DestroyChipFunction`
    /// starts.
    virtual void TakeCrush(int fromCrushId, Side crushDir);
    /// Removes a crushed chip.
    virtual Routine DestroyChipFunction();

    void SetMatching(bool on);
    /// Hiding them also ends the effect of its making.
    void ShowPictures(bool on);
    /// Where it is on the board; its cell, if it has not yet come in from outside.
    Vec2 PlaceOfBurst() const;
    /// Holds the chip still for `stillSeconds` and shows the effect in its place for `effectSeconds`.
    Routine PlayMakeEffect(SpawnStringBlockType effect, float stillSeconds, float effectSeconds);

    /// It went to the goal panel, so it does not burst where it stands.
    bool isCollected = false;
    /// Null on a chip that shows nothing itself.
    PieceSprite* face = nullptr;

private:
    void Fall();
    void StepTowardsCell();
    void Land();
    void CountMutekiTime();
    void CommonCrush(bool enableCollect);
    Routine WiggleAsHint(int eventCount);

    ActivityHold fallingHold;
    ActivityHold matchingHold;
    float mutekiSetTime = 0;
    float mutekiDurationTime = 0;
    bool isPlayingClickAnimation = false;
    Tween hint;
    Ref<SceneObject> makeEffect;
    ClipRect* entranceClip = nullptr;
};

} // namespace plum
