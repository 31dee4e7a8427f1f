/*
 * Reads facts about the device from the engine, and sets the local notification switch once, on
 * the first frame, from a number in the settings; after that the component needs no more steps.
 */
#include "services/AndroidTools.h"

#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/SceneObject.h"
#include "engine/services/Services.h"

namespace sorvane {

bool AndroidTools::isAndroidTv() { return TheEngine().Device.IsTv; }
std::string AndroidTools::GetDeviceModel() { return TheEngine().Device.Model; }
std::string AndroidTools::GetDeviceMANUFACTURER() { return TheEngine().Device.Manufacturer; }

void LocalNotificationManager::OnFirstFrame() {
    Notifications& notes = *TheEngine().Services.Notifications;
    notes.Init(Object().Name());
    notes.SetEnabled(TheEngine().Settings.GetInt(key) == 0);
    SetStepping(false);
}

}  // namespace sorvane
