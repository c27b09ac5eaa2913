#include "Net/command/AllianceCommand.h"

#include "Ext/CCCommonUtils.h"
#include "controller/WorldController.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldMapView.h"

bool AllianceCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    const std::string code = params->getText("errorCode");
    if (code.empty() || m_manner.error == ignored)
        accept(params);
    else
        refuse(code, params);
    return true;
}

void AllianceCommand::accept(ValueDict* params)
{
    if (m_manner.success != uncalled)
        succeedWith(m_manner.success == withParams ? params : nullptr);
}

void AllianceCommand::refuse(const std::string& code, ValueDict* params)
{
    if (m_manner.error == codeDialog)
        CCCommonUtils::flyText(code);
    else if (m_manner.error == textDialog)
        showError(code, errorDialog);
    else
        showError(code, m_manner.error == textHint ? errorHint : noNotice);
    if (m_manner.failure != uncalled)
        failWith(m_manner.failure == withParams ? params : nullptr);
}

void AllianceCommand::putUnlessEmpty(const char* key, const std::string& value)
{
    if (!value.empty())
        putParam(key, value);
}

void AllianceCommand::reloadWorldMap()
{
    WorldMapView* view = WorldMapView::instance();
    if (view && WorldController::getInstance()->isMarchViewReady && view->m_map)
        view->m_map->updateDynamicMap({-1, -1});
}
