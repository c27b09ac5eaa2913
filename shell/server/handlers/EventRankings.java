package server.handlers;

import server.Doc;
import server.Feature;

/** The best players and kingdoms of earlier wars between servers. */
public final class EventRankings extends Feature
{
    @Override
    protected void register()
    {
        on("ckf.get.top.info", params -> Doc.of("list", data("events").doc("warRanks").list(params.text("type"))));
    }
}
