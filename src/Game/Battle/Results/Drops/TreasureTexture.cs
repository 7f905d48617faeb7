using Nerith.UI;

namespace Nerith.Battle;

// The pictures of the boxes. They are loaded when the objects are created, and released when these are disposed.
public static partial class BattleResultUtility
{
    public sealed class TreasureTexture : IDisposable
    {
        readonly List<TreasureTextureSet> sets = [.. Enum.GetValues<DropRarity>().Select(static rarity => new TreasureTextureSet(rarity))];

        public TreasureTextureSet? GetTresureTexture(DropRarity rarity) => sets.Find(set => set.Rarity == rarity);

        public void Dispose() => sets.ForEach(static set => set.Dispose());
    }

    public sealed class TreasureTextureSet(DropRarity rarity) : IDisposable
    {
        public DropRarity Rarity => rarity;
        public Treasure Close { get; } = new(rarity, isClose: true);
        public Treasure Open { get; } = new(rarity, isClose: false);

        /// <summary>Whether both loads have ended, with a picture or without.</summary>
        public bool IsSettled => Close.IsSettled && Open.IsSettled;

        public void Dispose()
        {
            Close.Dispose();
            Open.Dispose();
        }

        public sealed class Treasure : IDisposable
        {
            readonly AssetSlot<Texture> picture = new();

            public Treasure(DropRarity rarity, bool isClose)
            {
                Path = Nerith.UI.AssetPath.ToBattleDropTexturePath((int)rarity, isClose);
                var address = $"Assets/{Path}";
                IsSettled = !ResourceLoader.IsExistAddress<Texture>(address);
                if (!IsSettled)
                    picture.Load(address, static _ => { }, () => IsSettled = true);
            }

            public string Path { get; }
            public Texture? Texture => picture.Asset;
            public bool IsSettled { get; private set; }

            /// <summary>Shows the picture in an image. Without a picture, the image is disabled.</summary>
            public void SetTexture(ImageEx? image)
            {
                image?.SetTextureAsSprite(Texture);
                image?.Enabled = Texture is not null;
            }

            public void Dispose() => picture.Dispose();
        }
    }
}
