/*
 * Asks for a store rating once enough days have passed since the recorded request. RequestReview
 * checks the date and asks the player; a yes leads to RequestStoreReview, which requests the
 * review, launches it and then counts it in the record. OnPaused shares isRequested_ with it to
 * tell the store's dialog from an ordinary pause.
 */
#include "screens/common/InAppReview.h"

#include "engine/Engine.h"
#include "engine/Input.h"
#include "engine/services/Services.h"
#include "game/AppReviewRec.h"
#include "game/GameManagerRecords.h"
#include "server/client/NetworkManager.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"

namespace sorvane {

namespace {

constexpr double kMinimumReviewDayInterval = 30;

}  // namespace

bool InAppReview::IsTimeToRequestReview() {
    const std::optional<AppReviewRec> record = GameManagerRecords::Instance->LoadInApReviewRecord();
    const std::optional<DateTime> last = record ? DateTime::Parse(record->LastRequestTime) : std::nullopt;
    // No record, or a date that can't be parsed, counts as due. Otherwise 30 * 86400 = 2,592,000
    // seconds must have passed.
    return !last || (TheEngine().Clock.LocalNow() - *last).TotalSeconds() >= kMinimumReviewDayInterval * 86400;
}

void InAppReview::RequestReview() {
    if (!Instance || !IsTimeToRequestReview()) return;
    Confirmation::StartConfirmationWindow(
        "", Localization::Get("請為我們的遊戲評分，感謝！"), [] { Instance->RequestStoreReview(); }, {}, {}, {}, 1101);
}

void InAppReview::RequestStoreReview() {
    // Set before the store is called, so that a pause caused by its dialog finds it.
    isRequested_ = true;
    ReviewService& store = *TheEngine().Services.Review;
    store.Request(WhileHere([this, &store](ReviewError error) {
        if (error != ReviewError::NoError) return;
        store.Launch(WhileHere([](ReviewError result) {
            if (result != ReviewError::NoError) return Popup::PopupMessage(Localization::Get("未能完成評語"), Name(result));
            UpdateInAppReviewRecord();
        }));
    }));
}

void InAppReview::UpdateInAppReviewRecord() {
    AppReviewRec record = GameManagerRecords::Instance->LoadInApReviewRecord().value_or(
        AppReviewRec{NetworkManager::Instance->user_id(), TheEngine().Clock.LocalNow().ToText()});
    ++record.TotalRequestCount;
    GameManagerRecords::Instance->SaveInAppReviewRecord(record);
}

void InAppReview::OnPaused(bool paused) {
    // Ordinary pauses leave the input alone, while each return switches it on again.
    if (paused && !isRequested_) return;
    isRequested_ = false;
    TheEngine().Input.SetEnabled(!paused);
}

}  // namespace sorvane
