namespace Quillory.Environment.Weather;

public enum WeatherElementType { Rainbow, Rain, Lightning, Snow, CloudMonster }

/// <summary>Something that a weather is made of, such as rain or a rainbow.</summary>
public interface IWeatherElement
{
    WeatherElementType Type { get; }
    bool IsActive { get; set; }
    void Play();
    void Stop();
}

/// <summary>The base of what a weather is made of. Playing what plays already, or stopping what doesn't, changes nothing.</summary>
public abstract class WeatherElement : Component, IWeatherElement
{
    public abstract WeatherElementType Type { get; }

    public bool IsActive { get; set; }

    public void Play()
    {
        if (IsActive)
            return;
        IsActive = true;
        Begin();
    }

    public void Stop()
    {
        if (!IsActive)
            return;
        IsActive = false;
        End();
    }

    /// <summary>Goes on with what played when the element was switched off.</summary>
    protected override void Enabled()
    {
        if (IsActive)
            Begin();
    }

    protected override void Disabled()
    {
        if (IsActive)
            StopAllRoutines();
    }

    protected abstract void Begin();
    protected abstract void End();
}
