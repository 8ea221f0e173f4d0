using DezoUtils;

namespace Quillory.Environment;

public sealed class CherryPetalPool : AbstractComponentPool<CherryPetalController>;
