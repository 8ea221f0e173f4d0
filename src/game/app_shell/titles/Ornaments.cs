using DezoTouch;

// Stored title screens name these. They have nothing to do any more, but a scene with a class that nobody knows can't be loaded.

namespace Branding.Merrowin
{
    public sealed partial class LockScreenRotation : TouchAreaObserver
    {
        public void SetLock(bool locked) { }
    }

    public sealed class BeginCachingExpressions : Component;

    public sealed class DestroySkyInstance : Component;
}

namespace Branding.Ostrel
{
    public sealed class PlatformAlign : Component;
}
