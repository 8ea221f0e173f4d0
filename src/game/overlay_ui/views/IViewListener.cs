namespace DezoStore;

/// <summary>A part of a view that is told when the view comes, goes or repaints. Only parts that are switched on are told.</summary>
public interface IViewListener
{
    void OnViewWillAppear(View view, bool animated);
    void OnViewDidAppear(View view, bool animated);
    void OnViewWillDisappear(View view, bool animated);
    void OnViewDidDisappear(View view, bool animated);
    void OnViewRepaint(View view);

    /// <summary>Shows made-up content, for pictures of the view.</summary>
    void OnInitializeDummyValues(View view);

    void OnShowPage(View view, int pageIndex);
    int GetNumberOfPages();
}

/// <summary>A listener that hands on all that it is told of its view, to whoever has set an action for it.</summary>
public sealed class ViewListener : Component, IViewListener
{
    public Action<View, bool>? ViewWillAppearImpl { get; set; }
    public Action<View, bool>? ViewDidAppearImpl { get; set; }
    public Action<View, bool>? ViewWillDisappearImpl { get; set; }
    public Action<View, bool>? ViewDidDisappearImpl { get; set; }
    public Action<View>? ViewRepaintImpl { get; set; }
    public Action<View>? InitializeDummyValuesImpl { get; set; }
    public Action<View, int>? ShowPageImpl { get; set; }
    public Func<int>? GetNumberOfPagesImpl { get; set; }

    public void OnViewWillAppear(View view, bool animated) => ViewWillAppearImpl?.Invoke(view, animated);
    public void OnViewDidAppear(View view, bool animated) => ViewDidAppearImpl?.Invoke(view, animated);
    public void OnViewWillDisappear(View view, bool animated) => ViewWillDisappearImpl?.Invoke(view, animated);
    public void OnViewDidDisappear(View view, bool animated) => ViewDidDisappearImpl?.Invoke(view, animated);
    public void OnViewRepaint(View view) => ViewRepaintImpl?.Invoke(view);
    public void OnInitializeDummyValues(View view) => InitializeDummyValuesImpl?.Invoke(view);
    public void OnShowPage(View view, int pageIndex) => ShowPageImpl?.Invoke(view, pageIndex);
    public int GetNumberOfPages() => GetNumberOfPagesImpl?.Invoke() ?? 0;
}
