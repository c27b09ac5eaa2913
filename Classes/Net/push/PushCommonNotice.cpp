/*
 * Looks up a localized text by the message's "msgId", fills in the strings of "para", and shows it
 * as a general hint that ends a minute later.
 */
#include "Net/push/PushCommonNotice.h"

#include "Ext/CCCommonUtils.h"
#include "Net/push/PushBase.h"
#include "controller/LocalController.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "view/guiExt/FlySystemUpdateHint.h"

static constexpr int mostArguments = 5;
static constexpr double milliseconds = 1000;
static constexpr double shownFor = 60 * milliseconds;

void PushCommonNotice::handleResponse(ValueDict* message)
{
    const ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    std::vector<std::string> arguments;
    const ValueArray* given = params->getArray("para");
    // More than five arguments are all dropped, not cut to five: with six, the text is looked up
    // with none.
    if (given && given->count() <= mostArguments)
        for (int i = 0; i < given->count(); ++i)
            arguments.push_back(given->getText(i));
    const std::string text = localText(params->getText("msgId"), arguments);
    if (text.empty())
        return;
    GlobalData* global = GlobalData::shared();
    // World time is turned from seconds into milliseconds first, so the 60000 added are one
    // minute.
    const double end = global->renewTime(global->getWorldTime() * milliseconds) + shownFor;
    CCCommonUtils::flySystemUpdateHint(end, true, text, FlyHintType::general);
}
