/*
 * Takes over a school effect from the server, closes the popup it was chosen in and tells the
 * listeners.
 */
#include "Net/push/SchoolEffRefresh.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "controller/FunBuildController.h"
#include "controller/PopupViewController.h"
#include "engine/base/ValueDict.h"

void SchoolEffRefresh::handleResponse(ValueDict* message)
{
    const ValueDict* params = PushBase::paramsOf(message);
    if (!params || params->getText("uuid").empty())
        return;
    // A new dictionary with shorter keys: "school_effect" becomes "effect",
    // "school_effect_endtime" becomes "time". The controller and the listeners get this same
    // object.
    ValueDict* effect = ValueDict::create();
    effect->set("uuid", params->getText("uuid"));
    effect->set("effect", params->getInt("school_effect"));
    effect->set("time", params->getDouble("school_effect_endtime"));
    FunBuildController::getInstance()->setSchoolEff(effect);
    // The player chose the effect there.
    PopupViewController::getInstance()->removeLastPopupView();
    // Comes last, so listeners are called after the controller has the effect.
    CCSafeNotificationCenter::sharedNotificationCenter()->postNotification(
        FunBuildController::schoolEffectChange, effect);
}
