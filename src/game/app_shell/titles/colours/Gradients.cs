using DezoUtils;

// The colours of the title screens.

namespace Branding.Hobbin
{
    public sealed partial class Gradient : AbstractColorRamp;
}

namespace Branding.Pudlow
{
    public sealed partial class Gradient : AbstractColorRamp;
}

namespace Branding.Yelvet
{
    public sealed partial class Gradient : AbstractColorRamp;
}

namespace Branding.Havelin
{
    public sealed partial class Gradient : AbstractColorRamp;
}

namespace Branding.Ibbet
{
    public sealed partial class Gradient : AbstractColorRamp;
}

namespace Ossamor.Project
{
    public sealed partial class Gradient : AbstractColorRamp;
}
