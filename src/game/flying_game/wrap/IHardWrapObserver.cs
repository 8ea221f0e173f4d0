namespace Quillory;

/// <summary>Is told when the flyer and all round it have gone back by a lap.</summary>
public interface IHardWrapObserver
{
    /// <summary>In laps: -1, 0 or 1 each way.</summary>
    void OnHardWrap(int dx, int dy);
}
