#include "map3/play/results/end_bonus.h"

#include "boards/level_flow.h"
#include "core/records/player_data.h"
#include "core/sound/audio.h"
#include "core/sound/sound_sfx.h"
#include "core/util/utils.h"
#include "engine/scene/prefab.h"
#include "map3/board/board/board_manager.h"
#include "map3/board/cells/slot.h"
#include "map3/board/chips/chip.h"
#include "map3/play/flights/thrown_bonus_coin.h"
#include "map3/play/hud/match3_game_ui.h"
#include "map3/play/loop/game_main.h"
#include "map3/play/matching/board_search.h"
#include "map3/play/results/level_results.h"

namespace plum {

namespace {

constexpr size_t kPreparedBonusCoins = 35;
constexpr std::array kBonusPowerups{Powerup::ColorHBomb, Powerup::ColorVBomb, Powerup::SimpleBomb};

constexpr float kFanfareDelay = 0.75f;
constexpr float kFanfareSeconds = 1.65f;
constexpr float kCoinCounterSeconds = 0.75f;
constexpr float kBonusChargeInterval = 0.16f;
constexpr float kBonusBlastInterval = 0.15f;
constexpr float kBonusPassInterval = 0.4f;

/// True when the cell still held a special chip to set off.
bool SetOffBonusChip(const Slot* cell) {
    Chip* chip = cell ? cell->GetChip() : nullptr;
    if (!chip || chip->chipType == ChipType::SimpleChip || chip->destroying) {
        return false;
    }

    chip->DestroyChip();
    return true;
}

} // namespace

EndBonus::EndBonus(GameMain& owner) : game(owner) {}

EndBonus::~EndBonus() = default;

// The sequence

void EndBonus::DoStartSweetFestival() {
    currentBonusCoin = kBaseCoins;
    remainMoveCount = game.MoveCount();
    enteredCoins = kBaseCoins + kCoinsPerMove * remainMoveCount;
    isFestivalPlaying = true;
    festival = game.StartRoutine(ProcessSweetFestival());
}

Routine EndBonus::ProcessSweetFestival() {
    TheFlow().CompleteLevel({.movesLeft = remainMoveCount, .coins = enteredCoins, .countsForEvents = false},
                            [] {});
    co_await Seconds(kFanfareDelay);

    AudioManager::Play_SFX(AudioClipId::LevelPass);
    co_await Seconds(kFanfareSeconds);

    if (Match3GameUI* display = Match3GameUI::Instance()) {
        display->OnFestivalStart();
        display->UpdateBonusCoin(currentBonusCoin, false);
    }
    game.isBonusTime = true;
    remainMoveCount = game.MoveCount();

    BoardManager& board = *game.board;
    const bool hasChips = !board.AllChips().empty();
    co_await Seconds(kCoinCounterSeconds);

    if (hasChips) {
        // One more colour makes the cascades shorter.
        board.boardData->AddChipTypeInRandomList(board.dicGeneratorSpecialDrop);
        co_await SetOffEverything();
        co_await Seconds(kBonusPassInterval);
    }
    Finish();
}

/// Blasts bring new special chips, so it works in passes until one finds nothing to change or set off.
Routine EndBonus::SetOffEverything() {
    BoardManager& board = *game.board;
    size_t charged = 0;

    for (bool isFirstPass = true;; isFirstPass = false) {
        co_await Until([this] { return game.CanIWait(); });

        std::vector<Ref<Slot>> specials = FindSpecialChipCells(board);
        std::vector<Ref<Slot>> targets = FindPlainChipCells(board);
        Utils::Shuffle(targets);

        for (size_t index = 0; index < targets.size() && game.MoveCount() > 0; ++index) {
            // A digging board may still be scrolling its cells away.
            if (Slot* cell = targets[index]) {
                ChargeCell(*cell, kBonusPowerups[charged++ % kBonusPowerups.size()]);
                specials.emplace_back(cell);
                co_await Seconds(kBonusChargeInterval);
            }
        }
        if (specials.empty()) {
            co_return;
        }

        for (const Ref<Slot>& cell : specials) {
            if (SetOffBonusChip(cell) && isFirstPass) {
                co_await Seconds(kBonusBlastInterval);
            }
        }
        co_await Seconds(kBonusPassInterval);
    }
}

/// Spends a move on a special chip, which throws a coin when it goes off.
void EndBonus::ChargeCell(const Slot& cell, Powerup powerup) {
    game.SetMoveCount(game.MoveCount() - 1);
    SoundSFX::PlayCap(SFXIndex::Fusion);

    if (Chip* chip = game.board->spawner.AddPowerup(cell.x, cell.y, powerup)) {
        chip->CrushAction = WhileAlive(&game, [this, chip] { ThrowCoin(chip->Owner()->WorldPosition()); });
    }
}

void EndBonus::SkipFestival() {
    poolDisabled = true;
    for (const ThrownBonusCoin* coin : thrownBonusCoinPool) {
        coin->Owner()->SetActive(false);
    }

    if (festival.IsRunning()) {
        festival.Stop();
        currentBonusCoin = kBaseCoins + kCoinsPerMove * remainMoveCount;
        game.isPlaying = false;
        Finish();
    }
}

void EndBonus::Finish() {
    isFestivalPlaying = false;
    // Moves that were dug up may have landed after the win.
    PlayerData::Current().match3Data.winBonus.coins += std::max(currentBonusCoin - enteredCoins, 0);
    game.Results().OpenClearPopup();
}

// The coins

void EndBonus::PrepareCoins() {
    if (Match3GameUI::Instance()) {
        MakeCoins(spawnCount + kPreparedBonusCoins);
    }
}

void EndBonus::MakeCoins(size_t total) {
    while (thrownBonusCoinPool.size() < total) {
        auto* coin = Instantiate<ThrownBonusCoin>(ThrownBonusCoin::kPrefab, game.flights);
        if (!coin) {
            return;
        }
        coin->Owner()->SetActive(false);
        thrownBonusCoinPool.emplace_back(coin);
    }
}

void EndBonus::ThrowCoin(Vec3 from) {
    if (poolDisabled) {
        return;
    }

    const Match3GameUI* display = Match3GameUI::Instance();
    if (display) {
        MakeCoins(spawnCount + 1);
    }
    if (!display || spawnCount == thrownBonusCoinPool.size()) {
        AddBonusCoin(kCoinsPerMove);
        return;
    }

    ThrownBonusCoin* coin = thrownBonusCoinPool[spawnCount++];
    coin->Owner()->SetActive(true);
    coin->Play(from, display->GetBonusCoinGameCameraPosition());
}

void EndBonus::AddBonusCoin(int add) {
    currentBonusCoin += add;
    if (Match3GameUI* display = Match3GameUI::Instance()) {
        display->UpdateBonusCoin(currentBonusCoin, true);
    }
}

} // namespace plum
