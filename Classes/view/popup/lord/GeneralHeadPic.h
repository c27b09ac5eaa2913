#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"

#include <string>

class Sprite;

/** The icon of an item, a general or a resource, framed, on the colour of its quality. Its middle is at 0. */
class GeneralHeadPic : public Node
{
public:
    /** The type is a reward's: 7 an item, 8 a general, else a resource. The colour is -1 for none. */
    static GeneralHeadPic* create(const std::string& name, int colour, int type);
    ~GeneralHeadPic() override;
    void setGray();

private:
    GeneralHeadPic();
    using Node::init;
    virtual bool init(const std::string& name, int colour, int type);

    CCSafeObject<Sprite> m_icon;
    CCSafeObject<Sprite> m_frame;
    CCSafeObject<Sprite> m_background;
};
