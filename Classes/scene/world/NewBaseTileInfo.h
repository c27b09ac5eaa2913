#pragma once

#include "view/popup/PopupBaseView.h"

/** The ring of buttons round a tapped tile. */
class NewBaseTileInfo : public PopupBaseView
{
public:
    virtual void closeThis();
    void closeImmediately();
    void resetPos(const Point& position);
    unsigned getTileIndex() const;
};
