#pragma once

#include "view/popup/store/StoreBuyConfirmDialog.h"

/** Offers one piece of crystal gear: the store's dialog, where nobody chooses how many. */
class LongJingBuyView : public StoreBuyConfirmDialog
{
public:
    static LongJingBuyView* show(const std::string& icon, const std::string& name,
                                 const std::string& description, int price, int colour, ObjectCallback* onBuy,
                                 const Point& startPoint, int priceType, long amount);

protected:
    Form getForm() const override { return {"LongJingBuyView.ccbi", 175, 24}; }
};
