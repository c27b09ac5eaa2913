/*
 * Writes a name into a label and narrows it if needed: 400 wide in a room of 200, it gets half its
 * height's scale.
 */
#include "view/popup/alliance/FittedName.h"

#include "Ext/CCCommonUtils.h"
#include "engine/text/SystemLabel.h"

#include <algorithm>

void showFittedName(SystemLabel* label, const std::string& name, float width)
{
    if (!label)
        return;
    const float room = width * (CCCommonUtils::isIosAndroidPad() ? 2.4f : 1);
    label->setString(name.c_str());
    // The lower bound of 1 avoids dividing by zero for an empty name.
    label->setScaleX(label->getScaleY() *
                     std::min(1.f, room / std::max(1.f, label->getContentSize().width * label->getScaleY())));
}
