namespace Nerith.Rules;

/// <summary>
/// The comments that a player can choose for the profile: a sentence with up to two gaps, and a word for each. Ids
/// count from 1; 0 is none.
/// </summary>
public static class ProfileComments
{
    const int Heroines = 8;
    const string EnemySpecies = "ノクト";

    static readonly string[] plainWords =
        ["私", "あたし", "うち", "僕", "俺", "あなた", "君", "あんた", "彼", "彼女", "みんな", "お兄ちゃん", "お姉ちゃん", "敵", "味方", "リーダー"];

    /// <summary>The sentences, each with the words that are offered first for its gaps.</summary>
    public static IReadOnlyList<(string Text, int Word1, int Word2)> Templates { get; } =
    [
        ("よろしくお願いします！", 0, 0),
        ("ケガをしないように気を付けてね", 0, 0),
        ("脚だけは引っ張らないようにしてよね", 0, 0),
        ("ともに未来を切り開いていくぞ！", 0, 0),
        ("私は一人で構わないけれど。まあいいわ", 0, 0),
        ("よし！やる気出てきたよぉ！", 0, 0),
        ("無理しないでお姉さんに任せてね", 0, 0),
        ("ふむふむ、なるほど。これからよろしく頼む", 0, 0),
        ("<WORD_ID_1>の邪魔はしないでよね", 1, 0),
        ("<WORD_ID_1>と一緒なら、とても心強いです", 11, 0),
        ("<WORD_ID_1>と<WORD_ID_2>がいれば最強だ！", 3, 8),
        ("<WORD_ID_1>は<WORD_ID_2>が守る", 6, 1),
        ("<WORD_ID_1>に任せなさい！", 12, 0),
        ("<WORD_ID_1>は<WORD_ID_2>がやる、助けはいらないわ", 25, 1),
        ("<WORD_ID_1>と<WORD_ID_2>でこの危機を乗り越えていく！", 3, 8),
        ("<WORD_ID_1>の力があれば、怖いものなしですね！", 9, 0),
        ("大丈夫！<WORD_ID_1>にかかればちょちょいのちょいよ", 13, 0),
        ("やっぱり<WORD_ID_1>はすごいですね！", 16, 0),
        ("<WORD_ID_1>！無理しないで<WORD_ID_2>と協力して行きましょう！", 17, 21),
        ("<WORD_ID_1>が味方だなんて、とても心強いね", 20, 0)
    ];

    /// <summary>
    /// The words for the gaps. The heroines' names follow the plain words, and last come the enemies of the story.
    /// </summary>
    public static string[] Words(Func<int, string> nameOfHeroine) =>
        [.. plainWords, .. Enumerable.Range(1, Heroines).Select(nameOfHeroine), EnemySpecies];

    public static bool Exists(int template, params int[] words) =>
        template >= 0 && template <= Templates.Count
            && words.All(static word => word >= 0 && word <= plainWords.Length + Heroines + 1);
}
