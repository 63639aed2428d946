#include "match3/scene/level_camera.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/sprite_renderer.h"
#include "match3/engine/match_manager.h"
#include "match3/engine/root/game_manager.h"

#include <cmath>

namespace plum {

REGISTER_COMPONENT(TreeMatchCameraSetup);
REGISTER_COMPONENT(UIBlock);

namespace {

constexpr float kNarrowAspect = 9.0f / 23;
constexpr float kWideAspect = 3.0f / 4;
constexpr float kOwnShift = 7;

/// `side` is 1 for a cover above the line, and -1 for a cover below it.
void LayAgainst(SceneObject* cover, float boardLine, float side) {
    const Vec2 line = BoardToUi({0, boardLine});
    cover->SetWorldPosition(line + Vec2(0, side * cover->WorldRect().Size().y / 2));
}

} // namespace

Vec2 BoardToUi(Vec2 boardPoint) {
    const GameManager* root = GameManager::Instance();
    return root->UICamera->PointSeenBy(root->MatchCamera, boardPoint);
}

float TreeMatchCameraSetup::SizeFor(float aspect) const {
    const float wideness = (aspect - kNarrowAspect) / (kWideAspect - kNarrowAspect);
    return Lerp(maxSize, minSize, wideness > 0 ? std::pow(wideness, 0.3f) : 0);
}

void TreeMatchCameraSetup::OnCreate() {
    originOrthographicSize = math3Cam->halfHeight;
    for (const SpriteRenderer* decoration : fixObjectsMath3Camera_TopBottom) {
        AddPin(decoration->Owner(), math3Cam);
    }
    for (const auto* list : {&fixObjectsUiCamera_TopBottom, &fixObjectUGUICam}) {
        for (SceneObject* object : *list) {
            AddPin(object, uiCam);
        }
    }
}

void TreeMatchCameraSetup::AddPin(SceneObject* object, Camera* camera) {
    const float above = object->WorldPosition().y - camera->Owner()->WorldPosition().y;
    pins.push_back({object, camera, above / camera->halfHeight});
}

void TreeMatchCameraSetup::OnStart() {
    Owner()->position.x -= kOwnShift;
    Fit();
}

void TreeMatchCameraSetup::Fit() {
    const Vec2 screen = Viewport().Size();
    math3Cam->halfHeight = SizeFor(screen.x / screen.y);
    uiCam->halfHeight = math3Cam->halfHeight / originOrthographicSize;

    const Vec2 view = math3Cam->WorldView().Size();
    if (bgImg) {
        bgImg->Owner()->scale = view / bgImg->LocalBounds().Size();
    }
    for (const SpriteRenderer* decoration : fixObjectsMath3Camera_TopBottom) {
        decoration->Owner()->SetScale(view.x / decoration->LocalBounds().Size().x);
    }
    for (const Pin& pin : pins) {
        const float y = pin.camera->Owner()->WorldPosition().y + pin.height * pin.camera->halfHeight;
        pin.object->SetWorldPosition(Vec2(pin.object->WorldPosition().x, y));
    }
}

void TreeMatchCameraSetup::Execute() const {
    const auto heightOf = [this](size_t index) {
        return fixObjectsMath3Camera_TopBottom.at(index)->Owner()->WorldPosition().y;
    };
    LogError("{}", heightOf(0) - heightOf(3));
}

void UIBlock::OnShow() {
    const MatchManager* match = MatchManager::Instance();
    const float fieldTop = match->GameField->WorldPosition().y + kCellSize / 2;
    LayAgainst(Top_spr, fieldTop - kCellSize * match->TopEmptyCnt, 1);
    LayAgainst(Bottom_spr, fieldTop - kCellSize * (MatchDefine::MaxY - match->BottomEmptyCnt), -1);
}

} // namespace plum
