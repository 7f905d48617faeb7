namespace Nerith.Server;

/// <summary>
/// Players whom the server makes once, so that a lone player has company. Nobody plays them, and they are the same on
/// every server.
/// </summary>
static class Residents
{
    const int Seed = 7;

    /// <summary>
    /// The exponent of their progress. Above 1, more residents are weak than strong, as early levels pass faster than
    /// late ones.
    /// </summary>
    const double Skew = 1.7;

    /// <summary>How many of a resident's best characters are lent, one of them by each.</summary>
    const int Lent = 8;

    /// <summary>
    /// The titles for being new and for level 100, and the last that is earned by playing on. Those beyond take luck or a
    /// tournament.
    /// </summary>
    const int NewcomersTitle = 1, LevelTitle = 3, LastTitle = 10;

    [State("residents")]
    sealed class Register
    {
        /// <summary>The residents' levels, by their follow codes.</summary>
        public Dictionary<string, int> Levels { get; init; } = [];

        /// <summary>
        /// Whether the residents have scores with the heroines. Older versions of the server made them without.
        /// </summary>
        public bool HaveGoneOut { get; set; }
    }

    /// <summary>The follow codes of all residents, the nearest in level first.</summary>
    public static List<string> ResidentsNear(this Realm realm, int level) =>
        [.. realm.States.Get<Register>("").Levels.OrderBy(one => Math.Abs(one.Value - level)).Select(static one => one.Key)];

    public static bool IsResident(this Realm realm, Player player) =>
        realm.States.Get<Register>("").Levels.ContainsKey(player.User.FollowCode);

    /// <summary>Makes the residents of a new server, and adds what those of an older one lack.</summary>
    public static void Settle(Realm realm)
    {
        var levels = realm.States.Get<Register>("").Levels;
        if (levels.Count == 0)
            MakeAll(realm, levels);
        if (realm.Defences().Top(1).Count == 0)
            foreach (var resident in levels.Keys.Select(code => realm.ByFollowCode(code)!))
                resident.JoinArena();
        var register = realm.States.Get<Register>("");
        if (!register.HaveGoneOut)
            foreach (var resident in levels.Keys.Select(code => realm.ByFollowCode(code)!))
                GoOut(resident);
        register.HaveGoneOut = true;
    }

    /// <summary>
    /// Gives a resident scores with the heroines, higher with some than with others, and so a place in their rankings.
    /// </summary>
    static void GoOut(Player resident)
    {
        foreach (var heroine in resident.Heroines)
            heroine.DatingScore = GameDefine.POINT_DATING_COUNT * (
                resident.User.Level * (resident.Id * heroine.HeroineId % 7 + 1) / 20);
    }

    static void MakeAll(Realm realm, Dictionary<string, int> levels)
    {
        var luck = new SystemRandom(new Random(Seed));
        var names = File.ReadLines(ContentFolder.At("Server/residents.txt")).Where(static line => !line.StartsWith('#'))
            .SelectMany(static line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToList();
        foreach (var (index, name) in names.Index())
        {
            var resident = Account.Register(realm, name, isTaught: true).Player;
            new Career(resident, Math.Pow((index + 1.0) / names.Count, Skew), luck).Apply();
            levels[resident.User.FollowCode] = resident.User.Level;
        }
    }

    /// <summary>Gives a new player the belongings of somebody who has played for some time.</summary>
    /// <param name="progress">From 0 for a newcomer to 1 for a player who has grown everything as far as
    /// possible.</param>
    sealed class Career(Player player, double progress, IRandom luck)
    {
        MasterTables Master => player.Realm.Master;

        public void Apply()
        {
            (player.User.Level, player.User.Exp) = Reach(eExpType.Player,
                Between(2, Master.Curve(eExpType.Player).Rows.Count));
            GatherCharacters();
            GatherCards();
            GatherWeapons();
            var power = FormParty();
            ClearQuests(power);
            WriteProfile(power);
        }

        void GatherCharacters()
        {
            var within = Master.Rows<MCharacter>()
                .Where(row => row.Rare <= Between(2, 2 * GameDefine.MAX_INITIAL_CHARA_RARITY));
            foreach (var row in within.Draw(Between(2, 16), luck).Where(row => player.Character(row.Id) is null))
                player.Give(eRewardTypes.Character, row.Id, 1);
            foreach (var character in player.Characters)
            {
                var level = Scattered(Between(4, GameDefine.CHARA_MAX_LEVEL));
                while (GameDefine.GetCharacterMaxLevel(character.Rare) < level)
                    character.Rare++;
                (character.Level, character.Exp) = Reach(eExpType.Character, level);
                character.SkillLevel = Scattered(Between(1, GameDefine.MAX_SKILL_LEVEL));
            }
        }

        void GatherCards()
        {
            var within = Master.Rows<MCard>().Where(row => row.Rare <= Between(2, 2 * GameDefine.MAX_CARD_RARITY));
            foreach (var row in within.Draw(Between(3, 22), luck))
                player.Give(eRewardTypes.Card, row.Id, 1);
            foreach (var card in player.Cards)
            {
                card.LimitBreakTimes = Between(0, GameDefine.MAX_LIMIT_BREAK);
                var cap = GameDefine.GetCardMaxLevel(card.Rare, card.LimitBreakTimes);
                (card.Level, card.Exp) = Reach(eExpType.Card, Scattered(Between(2, cap)));
                (card.SkillLevel, card.SkillExp) = Reach(eExpType.Skill,
                    Scattered(Between(1, GameDefine.MAX_SKILL_LEVEL)));
            }
        }

        /// <summary>One of every type, of the rarity that the resident has come to.</summary>
        void GatherWeapons()
        {
            var rarity = Between(1, GameDefine.MAX_WEAPON_RARITY);
            var withinReach = Master.Rows<MWeapon>().Where(row => row.Rare <= rarity);
            foreach (var type in withinReach.GroupBy(static row => row.WeaponType))
            {
                var row = type.MaxBy(static row => row.Rare)!;
                var weapon = player.GiveWeapon(row.Id, luck);
                (weapon.Level, weapon.Exp) = Reach(eExpType.Weapon, Between(1, GameDefine.GetWeaponMaxLevel(row.Rare)));
            }
        }

        int FormParty()
        {
            var rows = player.Party(1);
            foreach (var (row, formed) in rows.Zip(new AutoFormation(player.Units, new()).Form(rows)))
                foreach (var slot in DeckSlot.All)
                    slot.Set(row, slot.Get(formed));
            return player.Units.Power(rows);
        }

        void ClearQuests(int power)
        {
            var story = Master.Story().Quests.Where(static row => row.IsHard == 0)
                .TakeWhile(row => row.RecommendParam <= power).Select(row => new MainStoryQuest(Master, row));
            var floors = Master.Rows<MTowerHierarchy>()
                .TakeWhile(row => row.RecommendParam <= power).Select(row => new TowerFloor(Master, row));
            foreach (var quest in story.Concat<Quest>(floors))
                player.Enter(quest).Clears = 1;
        }

        void WriteProfile(int power)
        {
            var user = player.User;
            // The strongest character is the same for most residents, so the favourite is spread by the resident's
            // number.
            user.FavoriteCharacterId = player.Characters.ElementAt(
                (int)(player.Id * 7 % player.Characters.Count)).CharacterId;
            var best = player.Characters.OrderByDescending(static character => character.Level).Take(Lent).ToList();
            user.FriendCharacterId = best[luck.Range(0, best.Count)].CharacterId;
            user.CommentId = luck.Range(0, ProfileComments.Templates.Count) + 1;
            (_, user.WordId1, user.WordId2) = ProfileComments.Templates[user.CommentId - 1];
            user.LoginDays = Between(1, 600);
            // Whoever has come for a hundred days has a better title than a newcomer's.
            user.TitleId = user.LoginDays < 100
                ? NewcomersTitle
                : Master.Rows<MTitle>().Where(title => title.Id is > NewcomersTitle and <= LastTitle
                    && (title.Id != LevelTitle || user.Level >= 100)).Draw(1, luck)[0].Id;
            player.Give(eRewardTypes.Title, user.TitleId, 1);

            var presence = player.State<Friends.Presence>();
            presence.LoginAt -= luck.Range(0, GameDefine.SECOND_OF_DAY);
            presence.IsRegular = true;
            presence.DeckScore = power;
        }

        int Between(int least, int most) => least + (int)Math.Round((most - least) * progress);

        /// <summary>Nobody grows all units alike.</summary>
        int Scattered(int best) => Math.Max(1, (int)Math.Round(best * luck.Range(0.8f, 1f)));

        (int Level, int Exp) Reach(eExpType curve, int level) => (level, Master.Curve(curve).Stage(level)!.Exp);
    }
}
