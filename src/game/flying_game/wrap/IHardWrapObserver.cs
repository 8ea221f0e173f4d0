namespace Quillory;

/// <summary>Is told when the flyer and all round it have gone back by a lap.</summary>
public interface IHardWrapObserver
{
    /// <summary>The flyer and all round it have been moved by so many laps: -1, 0 or 1 each way.</summary>
    void OnHardWrap(int dx, int dy);
}
