package server.handlers;

import java.nio.charset.StandardCharsets;
import java.util.List;
import java.util.Objects;
import java.util.stream.Stream;
import server.Doc;
import server.Feature;
import server.Goods;

/** The player's account: what leads back to it, his name, his own picture, and his settings. */
public final class Accounts extends Feature
{
    private static final int SCROLL = 200021; // renames
    private static final int BIND = 1;
    private static final int PICTURES = 1_000_000;
    private static final String NEEDS_CONFIRMATION = "E100011";
    private static final String TAKEN = "105251";

    @Override
    protected void register()
    {
        on("user.bind", this::bind);
        on("bind.cancel", this::unbind);
        on("user.clean.post", params -> new Doc());
        on("new_account", params -> {
            require(params.integer("confirm") == 1, NEEDS_CONFIRMATION);
            beginAnew("new");
            return new Doc();
        });
        on("user.check.nickName", params -> {
            String name = params.text("nickName");
            return Doc.of("exist", isTaken(name) ? -1 : 0, "length", name.getBytes(StandardCharsets.UTF_8).length);
        });
        on("user.modify.nickName", this::rename);
        on("user.update.picVer", params -> {
            user().set("picVer", user().integer("picVer") % PICTURES + 1);
            return Doc.of("picVer", user().integer("picVer"));
        });
        on("activation.code", params -> {
            Doc code = data("accounts").find("codes", "code", params.text("code"));
            return Doc.of("result", code == null ? 1 : code.integer("result"));
        });
        on("parse.push.set", params -> {
            found(player().find("pushSetting", "type", params.integer("type"))).setAll(params.pick("status", "audio"));
            return new Doc();
        });
        on("suggestion.make", params -> new Doc());
        on("suggestion.get", params -> data("accounts").doc("survey"));
        on("suggestion.save", params -> new Doc());
        on("gm.ch.sv", params -> new Doc());
    }

    private Doc user()
    {
        return player().doc("user");
    }

    private Doc bind(Doc params)
    {
        String outside = Stream.of("facebook", "googlePlay", "bindId")
                             .map(params::text).filter(id -> !id.isEmpty()).findFirst().orElse("");
        Doc account = data("accounts").find("outside", "id", outside);
        boolean isBinding = params.integer("optType") == BIND;
        if (account != null && !(isBinding && Objects.equals(account.text("gameUid"), user().text("uid"))))
        {
            return account;
        }
        if (isBinding)
        {
            params.forEach((key, value) -> {
                if (Stream.of("facebook", "googlePlay", "facebookAccountName", "googleAccountName").anyMatch(key::equals) &&
                    !value.toString().isEmpty())
                {
                    user().set(key, value);
                }
            });
            user().set("bindFlag", 1);
        }
        return Doc.of("status", 0);
    }

    private Doc unbind(Doc params)
    {
        boolean isNetwork = params.text("type").equals("1");
        user().set(isNetwork ? "facebook" : "googlePlay", "");
        user().set(isNetwork ? "facebookAccountName" : "googleAccountName", "");
        return new Doc();
    }

    private boolean isTaken(String name)
    {
        return ((List<?>) data("accounts").get("takenNames")).contains(name);
    }

    private Doc rename(Doc params)
    {
        require(!isTaken(params.text("nickName")), TAKEN);
        pay(item(SCROLL).integer("count") > 0 ? Goods.item(SCROLL, 1) : Goods.gold(row(SCROLL).number("price")));
        feature(WorldMap.class).rename(user().text("name"), params.text("nickName"));
        user().set("name", params.text("nickName")).set("nickName", params.text("nickName"));
        feature(Marches.class).renameOwner();
        return Doc.of("gold", gold());
    }
}
