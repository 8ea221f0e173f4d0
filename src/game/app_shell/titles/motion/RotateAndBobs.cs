using DezoApp.Titles;

// What sways on the title screens.

namespace Brannock
{
    public sealed partial class RotateAndBob : AbstractRotateAndBob;
}

namespace Velquist
{
    public sealed partial class RotateAndBob : AbstractRotateAndBob;
}

namespace Drumbel
{
    public sealed partial class RotateAndBob : AbstractRotateAndBob;
}

namespace Branding.Ibbet
{
    public sealed partial class RotateAndBob : AbstractRotateAndBob;
}
