using DezoPlayset.Core;

namespace Content.Meadow;

/// <summary>On its hill, far enough away to be small.</summary>
static class Windmill
{
    public static void AddTo(Materials materials)
    {
        Site site = new(materials, "windmill");
        materials.Sounds.Loop("windmill-creak", Author.Add<Moveable>(site.Draw("windmill")), 7);
    }
}
