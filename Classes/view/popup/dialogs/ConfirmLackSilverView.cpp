/*
 * Asks for gold in place of a single missing material, reusing the base dialog's load, addMissing
 * and button handlers but not its init.
 */
#include "view/popup/dialogs/ConfirmLackSilverView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/control/Button.h"

ConfirmLackSilverView* ConfirmLackSilverView::create(int amount, int gold, RefObject* target,
                                                     Handler<> selector, const std::string& tipText,
                                                     const std::string& buttonText)
{
    return createWith<ConfirmLackSilverView>(&ConfirmLackSilverView::init, amount, gold, target, selector,
                                             tipText, buttonText);
}

bool ConfirmLackSilverView::init(int amount, int gold, RefObject* target, Handler<> selector,
                                 const std::string& tipText, const std::string& buttonText)
{
    // Empty texts are passed on as they are, so the layout's own wording stays, whereas the base's
    // init would put in its standard texts.
    if (!load(gold, target, selector, tipText, buttonText))
        return false;
    // With nothing missing the dialog still opens, only without icon and number.
    if (amount > 0)
    {
        Sprite* icon = CCLoadSprite::createSprite("ui_steel.png");
        CCCommonUtils::setSpriteMaxSize(icon, 75);
        // The single column starts at 65, which is where the base dialog would put its second one.
        addMissing(icon, 65, amount);
    }
    return true;
}
