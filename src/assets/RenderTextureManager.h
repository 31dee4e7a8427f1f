#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Behaviour.h"
#include "engine/Camera.h"
#include "engine/Image.h"

namespace sorvane {

// Cameras that look into a world together, and the raw image that shows what they see.
struct RenTexGroup {
    std::string Notes;  // for the author
    std::unique_ptr<RenderTexture> RenTex;
    Ref<RawImage> TargetRawImage;
    std::vector<Ref<Camera>> Cameras;
    float CurrentWidth = 0, CurrentHeight = 0;
};

// Makes and frees the pictures of such groups. Each is as large as the page, so it stands only while someone looks.
class RenderTextureManager : public Behaviour {
public:
    std::vector<RenTexGroup> RenderTextureGroups;
    bool SetOnStart = true, EnableRenderTexture = true;

    // The page's size in pixels, which a wide window leaves room beside.
    static Vector2 PictureSize();
    // A new picture, of the size that the page has now.
    void SetRenTex(RawImage& raw);
    void ClearRenTex(RawImage& raw);
    void SetRenderTextureGroups(bool createNewTextures);
    void ApplyRenTex() { SetRenderTextureGroups(false); }
    void RemoveRenTex();

    void OnFirstFrame() override;

private:
    RenTexGroup* FindGroup(const RawImage& raw);
    void SetNewRenderTexture(RenTexGroup& group, bool createNewTexture);
    bool IsDisabled() const;

    int AutoID = 0;
};

// Lifts its object with all below it to the order that a sorting layer has.
class SetSortingLayer : public Behaviour {
public:
    std::string MySortingLayer;
    int MySortingOrderInLayer = 0;

    void SetLayer();
    static SceneObject& SetLayer(SceneObject& value) { return value; }
    // The sum of its letters, each by its place in the alphabet from 0 and its place in the text from 1.
    static int StringToInt(std::string_view string);

    void OnFirstFrame() override { SetLayer(); }
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<SetSortingLayer>(*this); }
};

class StaticBatchModifier : public Behaviour {
public:
    void ApplyBatch() {}
};

}  // namespace sorvane
