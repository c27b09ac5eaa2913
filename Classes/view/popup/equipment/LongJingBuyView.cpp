/*
 * Creates the store's dialog for one offer and opens it at once with the buy callback. Null comes
 * back if the creation fails, so a caller has to test the result before using it.
 */
#include "view/popup/equipment/LongJingBuyView.h"

LongJingBuyView* LongJingBuyView::show(const std::string& icon, const std::string& name,
                                       const std::string& description, int price, int colour,
                                       ObjectCallback* onBuy, const Point& startPoint, int priceType,
                                       long amount)
{
    auto* dialog = createWith<LongJingBuyView>(&LongJingBuyView::init, icon, name, description, price, colour,
                                               priceType, amount);
    if (dialog)
        dialog->open(onBuy, startPoint);
    return dialog;
}
