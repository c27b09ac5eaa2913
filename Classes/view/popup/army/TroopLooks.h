#pragma once

#include "Ext/GUI/CountPicker.h"

class ArmyInfo;
class Button;

// What several views show of a kind of soldier or trap. The tag of a feature's button is the feature's index.

/** Gives the button its feature's icon, or hides it when the kind has fewer. */
void setDetailBtnSkin(Button* button, const ArmyInfo& kind);
/** The tip that explains the feature of a pressed button. */
void explainFeature(RefObject* button, const ArmyInfo& kind);
/** Of the popups that dismiss. */
constexpr CountSliderLook dismissalSlider{
    .trackCentre = {149, 31}, .trackSize = {304, 25}, .progress = "huadongtiao4.png", .progressWidth = 300};
/** The forge fire below a trap. */
void addWorkshopFire(Node* holder, const Point& place);
