using DezoCrew.Content;
using DezoCrew.Identifiers;

namespace DezoCrew.Rigs;

/// <summary>The colours of the hair, for brows. Where these would vanish on the skin, they are dark.</summary>
public sealed partial class BrowColor : Component, ICrewProperty<IColorSwatch>, IColorSwatch
{
    /// <summary>How much lighter or darker than the skin brows have to be, from 0 to 1.</summary>
    const float SmallestDifference = 22 / 255f;

    static readonly Color s_Dark = Color.Parse("#231E29");

    public event Action<ICrewProperty>? ValueDidChange;
    public event Action<ICrewProperty<IColorSwatch>>? TypedValueDidChange;

    /// <summary>The name by which others know these colours.</summary>
    [SceneData] public partial PropertyIdentifierInfo? PropertyIdentifier { get; set; }
    [SceneData] public partial PropertyIdentifierInfo? Hair { get; set; }
    [SceneData] public partial PropertyIdentifierInfo? Skin { get; set; }

    public string? PropertyName => PropertyIdentifier?.Identifier;
    public string? PropertyValue => null;
    public IColorSwatch TypedValue => this;

    public Color[] Colors
    {
        get
        {
            Color[] hair = HairColor?.TypedValue?.Colors ?? [];
            if (SkinColor?.TypedValue?.Colors is not [{ } skin, ..])
                return hair;
            return Array.ConvertAll(hair, color => Math.Abs(LightnessOf(color) - LightnessOf(skin)) < SmallestDifference ? s_Dark : color);
        }
    }

    ICrewProperty<IColorSwatch>? HairColor => field ??= ColorSwatchApplier.FindProperty<IColorSwatch>(this, Hair);
    ICrewProperty<IColorSwatch>? SkinColor => field ??= ColorSwatchApplier.FindProperty<IColorSwatch>(this, Skin);

    /// <summary>Takes nothing from the map: brows have no colour of their own.</summary>
    public void ApplyProperties(Dictionary<string, string?>? properties, Action<ICrewProperty>? onApplyCompleted) => onApplyCompleted?.Invoke(this);

    [ListensTo(nameof(HairColor), nameof(ICrewProperty<>.TypedValueDidChange))]
    [ListensTo(nameof(SkinColor), nameof(ICrewProperty<>.TypedValueDidChange))]
    void OnColorDidChange(ICrewProperty<IColorSwatch> property)
    {
        ValueDidChange?.Invoke(this);
        TypedValueDidChange?.Invoke(this);
    }

    static float LightnessOf(Color color) => 0.299f * color.R + 0.587f * color.G + 0.114f * color.B;
}
