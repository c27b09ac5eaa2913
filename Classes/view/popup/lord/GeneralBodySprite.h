#pragma once

#include "engine/node/Node.h"

#include <string>

/** A general's bust. It appears a moment later, so that loading its sheet does not hold up the view. */
class GeneralBodySprite : public Node
{
public:
    /** A height of 0 leaves the picture its own size. */
    static GeneralBodySprite* create(const std::string& generalId, int height, bool gray);
    bool init() override;

private:
    GeneralBodySprite(const std::string& generalId, int height, bool gray);
    void delayFunc(float seconds);

    const std::string m_generalId;
    const int m_height;
    const bool m_gray;
};
