#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/draw/Sprite.h"

class ZVUrlImage;

/** A sprite that shows a picture from the web once that has arrived. */
class LoadWebImg : public Sprite
{
public:
    static LoadWebImg* create();
    LoadWebImg();
    ~LoadWebImg() override;
    bool init() override;

    void setLoadURL(const std::string& url);
    void callBack(RefObject* object);

private:
    CCSafeObject<ZVUrlImage> m_image;
};
