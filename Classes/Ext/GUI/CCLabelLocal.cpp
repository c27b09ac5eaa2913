/*
 * Once the layout has loaded the label, swaps a text such as "LID_105" for the localized text of
 * id 105; a text that doesn't split into two parts at "_" stays as it is.
 */
#include "Ext/GUI/CCLabelLocal.h"

#include "Ext/CCCommonUtils.h"
#include "controller/LocalController.h"

CCLabelLocal* CCLabelLocal::create()
{
    return createWith<CCLabelLocal>(&SystemLabel::init);
}

void CCLabelLocal::onNodeLoaded(Node* /*node*/, NodeLoader* /*loader*/)
{
    const std::vector<std::string> parts = CCCommonUtils::splitString(getString(), "_");
    if (parts.size() == 2 && parts[0].find("LID") != std::string::npos)
        setString(localText(parts[1]));
}
