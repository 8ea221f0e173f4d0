using DezoApp.Titles;

// The sound of the animated title screens.

namespace Brannock
{
    public sealed partial class MeshAudioAnimator : AbstractMeshAudioAnimator;
}

namespace Branding.Tarraby.MeshAudio
{
    public sealed partial class MeshAudioAnimator : AbstractMeshAudioAnimator;
}

namespace Branding.Harrowby
{
    public sealed partial class MeshAudioAnimator : AbstractMeshAudioAnimator;
}

namespace Branding.Gorwen
{
    public sealed partial class MeshAudioAnimator : AbstractMeshAudioAnimator;
}

namespace Branding.Sorrin
{
    public sealed partial class MeshAudioAnimator : AbstractMeshAudioAnimator;
}

namespace Branding.Ibbet
{
    public sealed partial class MeshAudioAnimator : AbstractMeshAudioAnimator;
}

namespace Hobbin.MeshAudio
{
    public sealed partial class MeshAudioAnimator : AbstractMeshAudioAnimator;
}

namespace Velquist
{
    public sealed partial class MeshAudioAnimator : AbstractMeshAudioAnimator;
}

namespace Drumbel
{
    public sealed partial class MeshAudioAnimator : AbstractMeshAudioAnimator;
}

namespace Ossamor.MeshAudio
{
    public sealed partial class MeshAudioAnimator : AbstractMeshAudioAnimator;
}
