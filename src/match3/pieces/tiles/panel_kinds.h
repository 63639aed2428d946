#pragma once

#include "match3/pieces/tiles/panel.h"

namespace plum {

class Item;

/// The floor of an open cell, light and dark like a checkerboard.
class DefaultPanel : public Panel {
public:
    void Init(Board* board, PanelType type, int def, int val, const std::string& addInfo) override;
};

/// A hole in the board, which pieces fall through unseen.
class EmptyPanel : public Panel {};

/// A wall.
class FixedPanel : public Panel {};

/// A tile that loses one stage with every hit.
class StagedPanel : public Panel {
public:
    void Brust(Board* arroundRoot, HitCompletion complete) override;
};

class BreadPanel : public StagedPanel {};

class WaferPanel : public StagedPanel {};

class IceCagePanel : public StagedPanel {};

class LollyCagePanel : public StagedPanel {};

/// The coin-box tree. When destroyed it leaves a random piece, chosen by the level's weights.
class S_TreePanel : public Panel {
public:
    void Brust(Board* arroundRoot, HitCompletion complete) override;
};

/// Spreads after every move in which no ice cream was hit.
class IceCreamPanel : public Panel {
public:
    void Brust(Board* arroundRoot, HitCompletion complete) override;

private:
    void OnShow() override;
    void OnHide() override;
};

/// A source of ice cream that cannot be destroyed.
class IceCreamCreatorPanel : public Panel {
public:
    /// The flash with which it gives ice cream.
    void CreateAnimation();

private:
    void OnShow() override;
    void OnHide() override;
};

/// A tile whose defence is a colour; `Rnd` is drawn from the colours in play.
class ColoredPanel : public Panel {
public:
    void Init(Board* board, PanelType type, int def, int val, const std::string& addInfo) override;

    ColorType m_Color = ColorType::None;
};

/// Breaks from a direct hit, or when a piece of its colour bursts beside it.
class CrackerPanel : public ColoredPanel {
public:
    void Brust(Board* arroundRoot, HitCompletion complete) override;
};

/// Pulls in a plain piece of its colour and makes a line piece of it.
class RingPanel : public ColoredPanel {
public:
    /// `source` is the cell whose piece it takes.
    void Brust(Board* source, HitCompletion complete) override;

private:
    Routine Combine(Board* source);
};

/// A cage that only keys can open. Each key removes one stage.
class BottleCagePanel : public Panel {
public:
    void Init(Board* board, PanelType type, int def, int val, const std::string& addInfo) override;

    /// Lets a copy of `key` fly here.
    void BottleBrust(Item* key);

private:
    Routine Unlock(Board* from, ColorType color);
    Routine FlyKey(Board* from, ColorType color);
    void Open();

    /// Keys that may still be sent.
    int RemoveChek = 0;
    /// A key is on its way.
    bool isAnim = false;
};

class JamPanel : public Panel {
public:
    void Create() override;
};

/// Gives the piece on it another colour after every move.
class MagicColorPanel : public Panel {
public:
    /// Spins its picture, or puts it back upright.
    void SetRotate(bool on);
};

/// Any of the nine machines that let obstacles, foods or keys in.
class CreatorPanel : public Panel {
public:
    void AddAction() override;
};

/// Lets ordinary pieces in, as the top of a column does.
class CreatorEmptyPanel : public Panel {};

class WarpInPanel : public Panel {};

class WarpOutPanel : public Panel {};

/// The exit at which foods are collected.
class FoodArvPanel : public Panel {
public:
    /// The squash with which it takes a food.
    void ArvAnim();
};

} // namespace plum
