using Content.Playset;
using Packer;
using Packer.Art;

namespace Content.Meadow;

/// <summary>What the places of the meadow are built with.</summary>
sealed record MeadowKit(Workbench Bench, PlaysetStage Stage, Sounds Sounds, Toys Toys, Answers Answers, MeadowScenery Scenery)
{
    /// <summary>A part of the drawing "meadow" that stands on the ground.</summary>
    public ArtPart Standing(string part) => Bench.Drawing("meadow")["layer-ground"][part];

    /// <summary>A part of the drawing "meadow-life".</summary>
    public ArtPart Life(string part) => Bench.Drawing("meadow-life")[part];
}
