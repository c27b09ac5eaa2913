#pragma once

#include "engine/node/Node.h"

class NineSprite;
class SystemLabel;

/** A bubble with something that titans say. */
class QBTitansTalkUI : public Node
{
public:
    static QBTitansTalkUI* create();
    /** Another line than before. */
    void setup();

private:
    bool init() override;

    // Children
    NineSprite* m_bg = nullptr;
    SystemLabel* m_text = nullptr;
    int m_textId = -1;
};
