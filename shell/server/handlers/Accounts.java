package server.handlers;

import java.nio.charset.StandardCharsets;
import java.util.HashSet;
import java.util.List;
import java.util.Map;
import java.util.Set;
import java.util.stream.Stream;
import server.Doc;
import server.Feature;

/** The player's account: what leads back to it, his name, his own picture, and his settings. */
public final class Accounts extends Feature
{
    private static final int SCROLL = 200021; // renames
    private static final int BIND = 1;
    private static final int PICTURES = 1_000_000;
    private static final String NEEDS_CONFIRMATION = "E100011";
    private static final String TAKEN = "105251";
    private static final String TOO_LONG = "113988";
    private static final int LONGEST_NAME = 16; // in bytes
    private static final int UNKNOWN_CODE = 1;
    private static final int USED_CODE = 2;
    /** By the number that removes their binding; the other numbers are the store's. */
    private static final Map<String, String> PLATFORMS = Map.of("7", "weibo", "9", "vk");

    private final Set<String> usedCodes = new HashSet<>();

    @Override
    protected void register()
    {
        on("user.bind", this::bind);
        on("bind.cancel", this::unbind);
        on("user.clean.post", params -> new Doc());
        on("new_account", params -> {
            require(params.integer("confirm") == 1, NEEDS_CONFIRMATION);
            beginNewGame("new");
            return new Doc();
        });
        on("user.check.nickName", params -> {
            String name = params.text("nickName");
            return Doc.of("exist", isTaken(name) ? -1 : 0, "length", lengthOf(name));
        });
        on("user.modify.nickName", this::rename);
        on("user.request.picVer", params -> Doc.of("picVer", user().integer("picVer")));
        on("user.update.picVer", params -> {
            user().set("picVer", user().integer("picVer") % PICTURES + 1);
            return Doc.of("picVer", user().integer("picVer"));
        });
        on("activation.code", params -> Doc.of("result", redeem(params.text("code"))));
        on("parse.push.set", params -> {
            found(player().find("pushSetting", "type", params.integer("type"))).setAll(params.pick("status", "audio"));
            return new Doc();
        });
        on("suggestion.make", params -> new Doc());
        on("suggestion.get", params -> data("settings").doc("survey"));
        on("suggestion.save", params -> new Doc());
        on("gm.ch.sv", params -> new Doc());
    }

    private Doc bind(Doc params)
    {
        Doc game = gameBehind(params);
        boolean isBinding = params.integer("optType") == BIND;
        if (game != null && !(isBinding && game.text("gameUid").equals(uid())))
        {
            return game;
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
            if (!params.text("bindPf").isEmpty())
            {
                forget(params.text("bindPf"));
                user().list("bindInfo").add(params.pick("bindPf", "bindId"));
            }
            if (user().integer("bindFlag") == 0)
            {
                user().set("bindFlag", 1);
                sendGift("105258", "105290", data("settings").text("bindReward"));
            }
        }
        return Doc.of("status", 0);
    }

    /** Where the outside account leads to, or null. Only a game that nobody has played yet is bound as the data say. */
    private Doc gameBehind(Doc outside)
    {
        Doc settings = data("settings");
        String id = Stream.of("facebook", "googlePlay", "bindId")
                        .map(outside::text).filter(text -> !text.isEmpty()).findFirst().orElse("");
        List<Doc> players = users();
        Doc owner = players.stream().filter(user -> isBound(user, outside)).findFirst().orElse(null);
        Doc game = owner == null ? settings.find("outside", "id", id)
                                 : Doc.of("gameUid", owner.text("uid"), "gameUserName", owner.text("name"),
                                          "gameUserLevel", owner.integer("level"));
        if (game == null ||
            owner == null && players.stream().anyMatch(user -> user.text("uid").equals(game.text("gameUid"))))
        {
            return null;
        }
        return game.setAll(settings.doc("gameServer")).set("uuid", "local-" + game.text("gameUid"));
    }

    private static boolean isBound(Doc user, Doc outside)
    {
        return Stream.of("facebook", "googlePlay")
                   .anyMatch(key -> !outside.text(key).isEmpty() && outside.text(key).equals(user.text(key))) ||
               user.list("bindInfo").stream()
                   .anyMatch(binding -> binding.equals(outside.pick("bindPf", "bindId")));
    }

    private void forget(String platform)
    {
        user().list("bindInfo").removeIf(binding -> binding.text("bindPf").equals(platform));
    }

    /** The texts are given by their ids. */
    private void sendGift(String title, String contents, String goods)
    {
        feature(Mails.class).deliver(
            Doc.of("type", Mails.PLAIN, "itemIdFlag", 1, "title", title, "contents", contents, "rewardId", goods));
    }

    private int redeem(String text)
    {
        Doc code = data("settings").find("codes", "code", text);
        if (code == null || code.integer("result") != 0)
        {
            return code == null ? UNKNOWN_CODE : code.integer("result");
        }
        if (!usedCodes.add(text))
        {
            return USED_CODE;
        }
        sendGift("101272", "mailGiftCode", code.text("reward"));
        return 0;
    }

    private Doc unbind(Doc params)
    {
        if (PLATFORMS.containsKey(params.text("type")))
        {
            forget(PLATFORMS.get(params.text("type")));
            return new Doc();
        }
        boolean isNetwork = params.text("type").equals("1");
        user().set(isNetwork ? "facebook" : "googlePlay", "");
        user().set(isNetwork ? "facebookAccountName" : "googleAccountName", "");
        return new Doc();
    }

    private boolean isTaken(String name)
    {
        return ((List<?>) data("settings").get("takenNames")).contains(name);
    }

    private static int lengthOf(String name)
    {
        return name.getBytes(StandardCharsets.UTF_8).length;
    }

    private Doc rename(Doc params)
    {
        require(!isTaken(params.text("nickName")), TAKEN);
        require(lengthOf(params.text("nickName")) <= LONGEST_NAME, TOO_LONG);
        feature(Items.class).spendOrBuy(SCROLL);
        feature(WorldMap.class).rename(user().text("name"), params.text("nickName"));
        user().set("name", params.text("nickName")).set("nickName", params.text("nickName"));
        if (player().doc("alliance").text("learderUid").equals(uid()))
        {
            player().doc("alliance").set("learderName", params.text("nickName"));
        }
        feature(Marches.class).renameOwner();
        return Doc.of("gold", gold());
    }
}
