namespace DezoStore;

/// <summary>A part of a carousel's page that is shown larger or smaller than the page itself.</summary>
public interface IScaleResizer
{
    void OnResizeTransform(float scaleValue);
}

public sealed class ScaleResizerComponent : Component, IScaleResizer
{
    public void OnResizeTransform(float scaleValue) => Transform.LocalScale = new(scaleValue);
}

/// <summary>A page of a carousel that brings its texts and pictures up to date with the view.</summary>
public interface IOfferCarouselPage
{
    void Repaint();
}
