namespace Nerith.UI;

/// <summary>An icon of a heroine: her face, bust, name and so on.</summary>
public class HeroineIcon : IconBase
{
    const int Nobody = -1;

    [Authored] HeroineIconType type;

    /// <summary>The type of the picture that is shown. <see cref="SetHeroineType"/> does not change it.</summary>
    HeroineIconType heldType;

    public int HeroineID { get; private set; } = Nobody;

    /// <summary>The type of picture. A change loads the heroine's picture again.</summary>
    public HeroineIconType IconType
    {
        get => type;
        set
        {
            type = value;
            if (HeroineID != Nobody)
                SetHeroine(HeroineID);
        }
    }

    /// <summary>Sets the type of picture for the next heroine.</summary>
    public virtual void SetHeroineType(HeroineIconType type) => this.type = type;

    public void SetHeroine(MHeroine? mHeroine) => SetHeroine(mHeroine, type);

    public void SetHeroine(MHeroine? mHeroine, HeroineIconType type)
    {
        if (mHeroine is not null)
            SetHeroine(mHeroine.Id, type);
    }

    public void SetHeroine(int heroineID) => SetHeroine(heroineID, type);

    public void SetHeroine(int heroineID, HeroineIconType type)
    {
        this.type = type;
        if ((heroineID, type) == (HeroineID, heldType) && (NowState == State.Loading || Image.Enabled))
            return;
        Withdraw();
        NowState = State.Loading;
        HeroineID = heroineID;
        heldType = type;
        SetSetting(loadingSetting);
        HeroineIconManager.Instance.LoadIcon(type, heroineID, Loaded, this);
    }

    public override void Clear()
    {
        base.Clear();
        Withdraw();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Withdraw();
    }

    void Withdraw()
    {
        HeroineIconManager.UnloadIcon(heldType, HeroineID, this);
        HeroineID = Nobody;
    }
}

/// <summary>The types of pictures of heroines.</summary>
public enum HeroineIconType { Face, DiaFace, DiaOnFace, BUC, BUC_L, Name, NameL, Charm, Enemy, None, BUC_Blur, FullName }
