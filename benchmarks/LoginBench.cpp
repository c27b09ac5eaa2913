#include "Bench.h"

#include "Ext/CCCommonUtils.h"
#include "engine/base/Clock.h"
#include "tests/kit/LoginData.h"

#include <rapidjson/document.h>

/** The steps that only move data: the others load pictures and talk to the shell and the server. */
static void applySteps(ValueDict* data)
{
    for (int step = 3; step <= 50; ++step)
        if (step != 29 && step != 44 && step != 45)
            CCCommonUtils::initOperation(step, data);
}

BENCH("the log-in data applied", 5)
{
    AutoreleasePool pool;
    const std::vector<std::string> files = readLoginFiles(Clock::milliseconds());
    ValueDict* data = loginData(files);
    measureInRunsOf("times parsing its text",
                    [&]
                    {
                        for (const std::string& file : files)
                        {
                            rapidjson::Document document;
                            document.Parse(file.data(), file.size());
                            keep(document);
                        }
                    });
    measure(
        [&]
        {
            const AutoreleasePool round;
            applySteps(data);
        });
}
