/*
 * Lets groups of cameras draw into a texture that a raw image then shows, and takes it all apart
 * again. Each group owns its texture, while cameras and image merely refer to it, so they are
 * turned to a new one after it is made and released before it is destroyed. SetSortingLayer
 * separately turns a layer's name and an order within it into one canvas order.
 */
#include "assets/RenderTextureManager.h"

#include <algorithm>
#include <cmath>

#include "engine/Canvas.h"
#include "engine/Engine.h"
#include "engine/SceneObject.h"
#include "engine/SceneObjectExtensions.h"
#include "engine/Screen.h"
#include "foundation/Log.h"

namespace sorvane {

void RenderTextureManager::OnFirstFrame() {
    if (SetOnStart) SetRenderTextureGroups(true);
}

RenTexGroup* RenderTextureManager::FindGroup(const RawImage& raw) {
    // Groups are matched by the image object itself, not its name. The pointer returned leads into
    // the list and holds only while the list is unchanged.
    const auto found = std::ranges::find(RenderTextureGroups, &raw, [](const RenTexGroup& group) { return group.TargetRawImage.Get(); });
    if (found != RenderTextureGroups.end()) return &*found;
    LogInfo(raw.Object().Name() + " rentex group not found");
    return nullptr;
}

bool RenderTextureManager::IsDisabled() const {
    if (!EnableRenderTexture) LogError("RenderTexture Manager Disabled");
    return !EnableRenderTexture;
}

Vector2 RenderTextureManager::PictureSize() {
    const Screen& screen = TheEngine().Screen;
    // Page units become whole pixels: 1280 units at 1.5 pixels each make 1920.
    return {std::round(screen.Size().x * screen.PixelsPerUnit()), std::round(screen.Size().y * screen.PixelsPerUnit())};
}

void RenderTextureManager::SetRenTex(RawImage& raw) {
    if (!EnableRenderTexture) return;
    if (RenTexGroup* group = FindGroup(raw)) SetNewRenderTexture(*group, true);
}

void RenderTextureManager::SetRenderTextureGroups(bool createNewTextures) {
    if (IsDisabled()) return;
    for (RenTexGroup& group : RenderTextureGroups) SetNewRenderTexture(group, createNewTextures);
}

void RenderTextureManager::SetNewRenderTexture(RenTexGroup& group, bool createNewTexture) {
    RawImage* raw = group.TargetRawImage;
    if (!raw) return;
    // The number goes into the texture's name and tells textures for the same image apart. It also
    // rises when a texture is reused, so numbers may be skipped.
    ++AutoID;
    const Vector2 size = PictureSize();
    // Replacing the texture destroys the old one, so the cameras and the image must be given the
    // new one before this call ends.
    if (createNewTexture || !group.RenTex)
        group.RenTex = std::make_unique<RenderTexture>("[" + raw->Object().Name() + "] <" + std::to_string(AutoID) + ">", size);
    for (const Ref<Camera>& camera : group.Cameras) {
        if (!camera) continue;
        camera->SetTarget(*group.RenTex);
        camera->SetEnabled(true);
    }
    raw->SetTexture(*group.RenTex);
    raw->SetDrawn(true);
    group.CurrentWidth = size.x, group.CurrentHeight = size.y;
}

void RenderTextureManager::ClearRenTex(RawImage& raw) {
    RenTexGroup* group = FindGroup(raw);
    if (!group) return;
    for (const Ref<Camera>& camera : group->Cameras) {
        // A camera without a target is passed over and stays enabled or disabled as it was.
        if (!camera || !camera->Target()) continue;
        camera->SetTarget(nullptr);
        camera->SetEnabled(false);
    }
    raw.SetTexture(nullptr);
    raw.SetDrawn(false);
    group->RenTex.reset();
}

void RenderTextureManager::RemoveRenTex() {
    if (IsDisabled()) return;
    // The groups themselves stay in the list, so SetRenderTextureGroups can give them textures
    // again.
    for (const RenTexGroup& group : RenderTextureGroups)
        if (group.TargetRawImage) ClearRenTex(*group.TargetRawImage);
}

// The layers lie on each other in this order; any other lies at the bottom.
void SetSortingLayer::SetLayer() {
    constexpr std::string_view layers[] = {"Default", "Hero", "Particle", "Transparent"};
    constexpr int room = 1000;
    const auto layer = std::ranges::find(layers, MySortingLayer);
    const int place = layer == std::end(layers) ? 0 : static_cast<int>(layer - layers);
    // "Particle" with order 5 gives 2 * 1000 + 5 = 2005. Orders within a layer must stay below
    // 1000, or they reach into the next layer.
    CustomExtension::EnsureCompo<Canvas>(Object()).SetOrder(place * room + MySortingOrderInLayer);
    LogInfo(Object().Name() + " " + MySortingLayer);
}

int SetSortingLayer::StringToInt(std::string_view string) {
    int sum = 0, place = 0;
    // Each letter counts by its place, so "AB" gives 0 * 1 + 1 * 2 = 2 and "BA" gives 1. The sums
    // are not unique, as "C" gives 2 as well; an empty text gives 0, and characters before 'A'
    // count negative.
    for (const char letter : string) sum += (static_cast<unsigned char>(letter) - 'A') * ++place;
    return sum;
}

}  // namespace sorvane
