package server.handlers;

import server.Doc;
import server.Feature;

/** Other players, as the game asks for them by their uid. */
public final class Profiles extends Feature
{
    @Override
    protected void register()
    {
        on("get.user.info", params -> feature(Alliances.class).member(params.text("uid")).copy().set("market", 1));
        on("al.get.url", params ->
        {
            Doc alliance = found(feature(Alliances.class).all().stream()
                                     .filter(one -> one.text("uid").equals(params.text("uuid"))).findFirst().orElse(null));
            return Doc.of("uuid", alliance.text("uid"), "uid", alliance.text("learderUid"), "name",
                          alliance.text("learderName"), "pic", "g008", "picVer", 0);
        });
    }
}
