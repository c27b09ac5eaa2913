/*
 * Builds the slider and the input box with which a popup lets the player set a count, and turns
 * the typed text into a number.
 */
#include "view/popup/items/CountControls.h"

#include "Ext/GUI/CCSliderBar.h"
#include "Ext/GUI/CountWidgets.h"
#include "engine/control/EditBox.h"

#include <algorithm>

CCSliderBar* addCountSlider(Node* container)
{
    CCSliderBar* slider =
        createCountSlider({.trackCentre = {147, 31}, .trackSize = {304, 26}, .progressWidth = 300});
    slider->setPosition(152, 13); // its middle: the track comes to lie in the container
    container->addChild(slider, 1);
    return slider;
}

EditBox* addCountBox(Node* holder, EditBoxDelegate* delegate)
{
    EditBox* box = createCountBox({.size = holder->getContentSize(), .inset = {1, 1}}, delegate);
    holder->addChild(box);
    return box;
}

int typedCount(std::string text)
{
    // The cap comes before the cast: 5000000000 becomes 999999999, which still fits an int.
    return static_cast<int>(std::min(typedNumber(std::move(text)), 999999999LL));
}
