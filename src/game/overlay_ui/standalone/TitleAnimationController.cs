using DezoApp.Titles;

namespace Standalone.Branding
{
    /// <summary>The artwork of a title: it arrives once, and then goes on for as long as it is seen.</summary>
    public sealed partial class TitleAnimationController : AbstractTitleAnimation;

    public sealed partial class MeshAudioAnimator : AbstractMeshAudioAnimator;
}

namespace Standalone.Title.Effect
{
    public sealed partial class BoatRock : AbstractRotateAndBob;
}
