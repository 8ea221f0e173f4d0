using DezoDebug;
using Packer;

namespace Content.App;

/// <summary>How the developers' panel looks: as a night over the stage, on which warnings and errors shine.</summary>
sealed class PanelSkin : IContent
{
    public void AddTo(Workbench bench) => bench.Data("content/app/Resources/DevUISkin.asset", static () =>
    {
        GuiSkin skin = Author.Data<GuiSkin>();
        skin.Others =
        [
            Console("Error", "#FF9A8A"),
            Console("Assert", "#FF9A8A"),
            Console("Warning", "#FFD98A"),
            Console("Log", "#E6EDF5"),
            Console("Exception", "#FF7F7F"),
        ];
        return skin;
    });

    static GuiStyle Console(string type, string color) => new() { Name = $"Console{type}", TextColor = Color.Parse(color), FontSize = 14, Padding = 2, WordWrap = true };
}
