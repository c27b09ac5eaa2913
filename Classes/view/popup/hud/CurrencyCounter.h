#pragma once

#include "Ext/Bindings.h"
#include "engine/node/Layer.h"

class CCLabelQJ;
class Sprite;

/** An amount in the head-up display. A new one rolls in, while the icon and the number pulse. */
class CurrencyCounter : public Layer, public LayoutOwner
{
public:
    CurrencyCounter();
    ~CurrencyCounter() override;
    void setGoldValue(int amount);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

protected:
    bool load(const char* layout, int amount);

private:
    void playAnimation(float seconds);
    void showAmount();

    Bound<CCLabelQJ> m_goldNum;
    Bound<Sprite> m_goldIcon;
    CCSafeObject<Sprite> m_goldStar; // glitters while the counter rests; not all have one
    int m_target = 0;
    int m_shown = 0;
    bool m_rolling = false;
};
