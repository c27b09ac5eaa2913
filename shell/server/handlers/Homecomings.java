package server.handlers;

import server.Doc;
import server.Feature;

/** What the game asks when a march has come home, or is overdue. */
public final class Homecomings extends Feature
{
    @Override
    protected void register()
    {
        on("common.res.syn", this::troopsAtHome);
        on("world.user.march", this::allMarches);
    }

    private Doc troopsAtHome(Doc params)
    {
        return params.pick("uuid").set("soldiers", logInData().list("army")).set("gold", gold());
    }

    private Doc allMarches(Doc params)
    {
        Doc data = logInData();
        return data.pick("army").set("m", data.doc("world").list("m"));
    }
}
