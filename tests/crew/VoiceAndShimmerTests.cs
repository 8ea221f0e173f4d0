/*
 * Plays voice bars, a voice icon, sparkles and stencil masks on small scenes built by hand, and
 * compares what they show with numbers worked out from their settings. Each test makes its own
 * objects with the helpers inherited from ControlTable, then lets time pass with Tick or Until, or
 * sends fingers with Tap, Pull and Finger. The tests share no fields; only the bars have a builder
 * of their own, AddBars.
 */
using DezoCrew.Creator.Views;
using DezoCrew.Creator.Views.Controls;
using DezoTouch;

namespace Tests.Crew;

/// <summary>What is seen of a voice, what sparkles, and what is seen only in a window.</summary>
public sealed class VoiceAndShimmerTests : ControlTable
{
    /// <summary>
    /// The numbers are chosen so that results can be worked out by hand: the row runs from 0 to 10,
    /// a middle may grow to 3 times its height, and the one wave holds 1 and 0.5. The anchor for
    /// the cap is a child of the middle, so it rises as the middle is stretched.
    /// </summary>
    AudioVisualizer AddBars()
    {
        SceneObject row = Add("row"), bar = Add("bar", row);
        AudioVisualizerBar template = bar.Add<AudioVisualizerBar>();
        SceneObject middle = AddCard("middle");
        middle.Transform.SetParent(bar.Transform);
        (template.Middle, template.MaxVolumeScaleScaler) = (middle.Transform, 3);
        (template.Top, template.AnchorTop) = (Add("cap", bar, new(0, 2)).Transform, Add("end", middle, new(0, 0.5f)).Transform);
        AudioVisualizer bars = row.Add<AudioVisualizer>();
        bars.From = Add("from").Transform;
        bars.To = Add("to", place: new(10, 0)).Transform;
        bars.BarTemplate = template;
        (bars.Waves, bars.WaveFrameIntervals) = ([new([1, 0.5f])], [20]);
        return bars;
    }

    [Fact]
    public void Bars_jump_up_sink_back_and_end_with_the_voice()
    {
        AudioVisualizer bars = AddBars();
        // The colour of a voice can be known before anything is seen.
        bars.SetColour(Color.Parse("#5FB3B3"));
        bars.SetActive(true, 0.5f);
        // Ten bars divide the way from 0 to 10 into steps of 1, so the last stands at 9 and none
        // at To itself.
        Assert.Equal(Enumerable.Range(0, 10), bars.Bars.Select(static bar => (int)MathF.Round(bar.Transform.Position.X)));
        // The cap was put at 2 in the template; here it has been brought down to its anchor at
        // 0.5.
        Assert.All(bars.Bars, static bar => Assert.Equal(0.5f, bar.Top!.LocalPosition.Y, 0.001f));
        PropertyBlock look = new();
        bars.Bars[9].Middle!.Find<Renderer>()!.GetProperties(look);
        Assert.Equal(Color.Parse("#5FB3B3"), look.GetColor(ShaderProperty.Color));

        Tick(20);
        // The wave has reached two bars. The second has half the magnitude of the first, as 0.5 is
        // half of 1 in the wave, and the third is still at rest.
        Assert.Equal([0.96f, 0.48f, 0], bars.Bars.Take(3).Select(static bar => MathF.Round(bar.Magnitude, 3)));
        // The middle is scaled by 1 + (3 - 1) * 0.96 = 2.92, which lifts the anchor from 0.5 to
        // 1.46, and the cap with it.
        Assert.Equal(0.5f * (1 + 2 * 0.96f), bars.Bars[0].Top!.LocalPosition.Y, 0.001f);
        Tick(9);
        // A call during the voice has to prolong it: the bars are still active 25 ticks later, and
        // stop soon after.
        bars.SetActive(true, 0.5f);
        Tick(25);
        Assert.True(bars.IsActive);
        Until("the voice is over", () => !bars.IsActive, limit: 0.2f);
        Until("the bars have sunk", () => bars.Bars[0].Middle!.LocalScale.Y < 1.01f, limit: 3);
    }

    [Fact]
    public void A_voice_is_tapped_not_stroked()
    {
        SceneObject thing = Add("icon");
        TouchArea area = thing.Add<TouchArea>();
        (area.Camera, area.Extents) = (Camera, Vector2.One);
        thing.Add<TouchAreaObserver>();
        VoiceIcon icon = thing.Add<VoiceIcon>();
        int taps = 0;
        icon.OnTap = _ => taps++;
        Tap(default);
        // The finger is lifted 0.9 from where it came down, less than the extents of 1, so it is
        // the stroke itself that must not count as a second tap.
        Pull(default, new(0.9f, 0), 4);
        Finger(FingerPhase.Ended, new(0.9f, 0));
        Assert.Equal(1, taps);
    }

    [Fact]
    public void Sparkles_come_from_one_pool_that_never_grows()
    {
        SceneObject home = Add("home"), places = Add("places"), thing = Add("shimmer");
        for (int i = 0; i < 4; i++)
            Add($"place {i}", places, new(i, 0));
        // Inactive until parents, number and templates are set, because the pool is filled from
        // them once the object becomes active.
        thing.IsActive = false;
        ShimmerParticleController shimmer = thing.Add<ShimmerParticleController>();
        shimmer.ParticleParent = home.Transform;
        shimmer.PositionParent = places.Transform;
        shimmer.NumberOfParticles = 3;
        shimmer.DelayBetweenParticles = new(100);
        foreach (string name in (string[])["A", "B"])
        {
            SceneObject template = SceneObject.OffStage(name);
            ShimmerParticle particle = template.Add<ShimmerParticle>();
            particle.ScaleCurve = Curve.EaseInOut(0, 0, 1, 1);
            shimmer.ParticleTemplates.Add(particle);
        }
        for (int round = 0; round < 3; round++)
        {
            thing.IsActive = true;
            // Three particles for each of two templates make six. Finding just these at home in
            // every round shows that the earlier ones came back and that no others were made.
            Assert.Equal(["A_00", "B_01", "A_02", "B_03", "A_04", "B_05"], home.Transform.Children.Select(static child => child.Name).Order(StringComparer.Ordinal).OrderBy(static name => name[^1]));
            shimmer.Burst(10, 0.1f);
            shimmer.Burst(10, 0.1f);
            Assert.Equal(1, Shining());
            Tick(30);
            // Four places take one particle each, so only four shine, though each burst asked for
            // ten and the pool holds six.
            Assert.Equal(4, Shining());
            Assert.All(places.Transform.Children, static place => Assert.Single(place.Children));
            Tick(90);
            Assert.Equal(0, Shining());
            thing.IsActive = false;
        }

        // A particle that shines hangs below a place; one at rest is a child of home.
        int Shining() => places.FindAllBelow<ShimmerParticle>().Length;
    }

    [Fact]
    public void A_mask_carries_the_marks_of_all_who_are_seen_through_it()
    {
        Material paper = new(Shaders.VertexColor, "paper"), window = new(Shaders.VertexColorMasked, "window");
        SceneObject mask = AddCard("mask"), thing = AddCard("thing"), view = Add("view");
        mask.Find<MeshRenderer>()!.SharedMaterial = new(Shaders.Mask);
        // A copy of paper, so the swapper has to recognise a material that is not the very object
        // named in its pair.
        thing.Find<MeshRenderer>()!.SharedMaterial = new(paper);
        Masker[] maskers = [.. ((int[])[1, 2, 4]).Select(bit =>
        {
            Masker masker = view.Add<Masker>();
            masker.MaskBit = bit;
            return masker;
        })];
        MaskCreator creator = mask.Add<MaskCreator>();
        (creator.MaskRenderer, creator.Maskers) = (mask.Find<MeshRenderer>(), [maskers[0], null, maskers[1], maskers[2]]);
        creator.SetMaskBit();
        Material written = mask.Find<MeshRenderer>()!.SharedMaterial!;
        // The bits combine to 1 | 2 | 4 = 7, and the empty entry in the list adds nothing.
        Assert.Equal((7, 7), (written.GetInt(ShaderProperty.StencilReference), written.GetInt(ShaderProperty.StencilWriteMask)));

        MaterialSwapper swapper = view.Add<MaterialSwapper>();
        swapper.SwappableMaterials = [new(paper, window), new(paper, paper)];
        swapper.SwapMaterials(thing);
        Assert.Same(window, thing.Find<MeshRenderer>()!.SharedMaterial);
        maskers[1].Mask(thing);
        Material seen = thing.Find<MeshRenderer>()!.SharedMaterial!;
        // The thing looks at bit 2 alone: the mask has written 7, and 7 & 2 = 2 equals the
        // reference.
        Assert.Equal((2, 2, Shaders.VertexColorMasked), (seen.GetInt(ShaderProperty.StencilReference), seen.GetInt(ShaderProperty.StencilReadMask), seen.Shader));
    }
}
