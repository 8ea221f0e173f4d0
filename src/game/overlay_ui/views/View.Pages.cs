using System.Collections;

namespace DezoStore;

/// <summary>A view that can show itself with made-up content, for pictures of every page in every language.</summary>
public interface IViewAutomation
{
    /// <summary>How many pages the view can show. The view itself is page 0; those of its parts follow.</summary>
    int NumberOfPages { get; }

    void InitializeDummyValues();
    IEnumerator ShowPage(int pageIndex);
}

partial class View : IViewAutomation
{
    public virtual int NumberOfPages => 1 + GetNumberOfPagesInChildren();

    public virtual void InitializeDummyValues()
    {
        foreach (IViewListener listener in FindListeners())
            listener.OnInitializeDummyValues(this);
    }

    public int GetNumberOfPagesInChildren() => FindListeners().Sum(static listener => listener.GetNumberOfPages());

    public virtual IEnumerator ShowPage(int pageIndex)
    {
        int page = pageIndex - 1;
        foreach (IViewListener listener in FindListeners())
        {
            int count = listener.GetNumberOfPages();
            if (count == 0)
                continue;
            if (pageIndex < 1)
            {
                listener.OnShowPage(this, 0);
            }
            else if (page < count)
            {
                listener.OnShowPage(this, page);
                yield break;
            }
            else
            {
                page -= count;
            }
        }
    }
}
