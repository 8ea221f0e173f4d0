namespace DezoDebug;

/// <summary>What can lie round other things on a page.</summary>
public enum GuiGroup { Row, Column, Box, Indent, Tint, Enabled, Scroll, Area, Window }

/// <summary>Ends a group that was begun: <c>using (Gui.Row()) { ... }</c>, also when the page fails in between.</summary>
public readonly ref struct GuiScope(int depth)
{
    public void Dispose() => Gui.EndTo(depth);
}
