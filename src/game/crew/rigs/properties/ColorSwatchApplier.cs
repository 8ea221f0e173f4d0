using DezoCrew.Content;
using DezoCrew.Identifiers;
using DezoCrew.Rigs.PostProcessors;
using DezoCrew.Utils;

namespace DezoCrew.Rigs;

/// <summary>The colour of a swatch that is shown where a mesh is painted in another one.</summary>
[SceneData]
public readonly partial record struct ColorSwatchChannelTarget(int SwatchChannelIndex, Color MeshColor);

/// <summary>
/// Shows the colours of the nearest swatch property of its name, on its object or above it. Each renderer has room for eight
/// colours; several appliers share them by beginning at different ones.
/// </summary>
public sealed partial class ColorSwatchApplier : Component, ICrewCharacterFactoryPostProcessor
{
    public const int MaxSwapColorsVectorLength = MeshColorSwap.MaxColorsVectorLength;
    const int MostPairs = MaxSwapColorsVectorLength / 2;

    ICrewProperty<IColorSwatch>? m_ColorSwatchProperty;
    Vector4[]? m_SwapColorsVectors;
    readonly PropertyBlock m_Block = new();

    [SceneData] public partial PropertyIdentifierInfo? ColorSwatchPropertyIdentifier { get; set; }
    [SceneData] public List<ColorSwatchChannelTarget>? ChannelTargets { get; internal set; } = [];

    /// <summary>Which of the renderer's eight colours it begins with, from 0.</summary>
    [SceneData] public int MeshColorSwapOffset { get; set => field = Math.Clamp(value, 0, MostPairs - 1); }

    [SceneData] public List<Stagehand.Renderer?> Renderers { get; internal set; } = [];

    /// <summary>The property whose colours it shows: always the first that it found.</summary>
    public ICrewProperty<IColorSwatch>? ColorSwatchProperty => m_ColorSwatchProperty ??= FindProperty<IColorSwatch>(this, ColorSwatchPropertyIdentifier);

    public void OnAssemblyWillComplete(CrewCharacter character) => ApplySwapsToAllRenderers();

    [ListensTo(nameof(ColorSwatchProperty), nameof(ICrewProperty<>.TypedValueDidChange))]
    public void OnColorSwatchDidChange(ICrewProperty<IColorSwatch> property) => ApplySwapsToAllRenderers();

    public void ApplySwapsToAllRenderers()
    {
        if (Renderers is not { Count: > 0 })
            return;
        Color[] colors = SwatchColors;
        int ownCount = 0;
        UpdateSwapColorsVectors(ref m_SwapColorsVectors, ref ownCount, colors);
        foreach (Stagehand.Renderer? renderer in Renderers)
        {
            if (!renderer.Exists())
                continue;
            renderer.GetProperties(m_Block);
            Vector4[]? vectors = m_SwapColorsVectors;
            int count = ownCount;
            // Others have colours there, too.
            if (m_Block.GetVectors(MeshColorSwap.ColorsPropertyId) is { IsEmpty: false } there)
            {
                (vectors, count) = (there.ToArray(), m_Block.GetInt(MeshColorSwap.ColorsCountPropertyId));
                UpdateSwapColorsVectors(ref vectors, ref count, colors);
            }
            m_Block.SetVectors(MeshColorSwap.ColorsPropertyId, vectors);
            m_Block.SetInt(MeshColorSwap.ColorsCountPropertyId, count);
            renderer.SetProperties(m_Block);
        }
    }

    /// <summary>Writes its pairs of colours to their places in the vectors, and leaves all others. The count grows as far as it has to.</summary>
    public void UpdateSwapColorsVectors(ref Vector4[]? vectors, ref int count) => UpdateSwapColorsVectors(ref vectors, ref count, SwatchColors);

    protected override void Reset() => Renderers = [.. FindAllBelow<Stagehand.Renderer>(includeInactive: true)];
    protected override void Enabled() => ApplySwapsToAllRenderers();

    /// <summary>The nearest property of that name and kind, on the object or above it.</summary>
    internal static ICrewProperty<T>? FindProperty<T>(Component from, PropertyIdentifierInfo? name)
    {
        if (name is null)
            return null;
        for (SceneObject? at = from.SceneObject; at is not null; at = at.Parent)
        {
            foreach (Component component in at.Components)
            {
                if (component is ICrewProperty<T> property && property.PropertyName == name.Identifier)
                    return property;
            }
        }
        return null;
    }

    Color[] SwatchColors => ColorSwatchProperty?.TypedValue?.Colors ?? [];

    void UpdateSwapColorsVectors(ref Vector4[]? vectors, ref int count, Color[] colors)
    {
        count = vectors is null ? 0 : Math.Clamp(count, 0, MaxSwapColorsVectorLength);
        if (vectors?.Length != MaxSwapColorsVectorLength)
            Array.Resize(ref vectors, MaxSwapColorsVectorLength);
        if (ChannelTargets is not { } targets)
            return;
        int written = Math.Min(targets.Count, MostPairs - MeshColorSwapOffset);
        count = Math.Max(count, 2 * (MeshColorSwapOffset + written));
        for (int i = 0; i < written; i++)
        {
            (int channel, Color painted) = targets[i];
            int pair = 2 * (MeshColorSwapOffset + i);
            vectors[pair] = painted;
            vectors[pair + 1] = (uint)channel < (uint)colors.Length ? colors[channel] : painted;
        }
    }
}
