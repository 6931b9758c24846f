<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="zh_CN" sourcelanguage="en">
<context>
    <name>AreaControls</name>
    <message>
        <source>Size of the area (click to change)</source>
        <translation>区域大小（点击可更改）</translation>
    </message>
    <message>
        <source>Unit of the size</source>
        <translation>尺寸单位</translation>
    </message>
    <message>
        <source>Refresh screenshot</source>
        <translation>刷新截图</translation>
    </message>
    <message>
        <source>Hold to see the live screen</source>
        <translation>按住可查看实时画面</translation>
    </message>
    <message>
        <source>Lock aspect ratio (on)</source>
        <translation>锁定宽高比（开）</translation>
    </message>
    <message>
        <source>Lock aspect ratio (off)</source>
        <translation>锁定宽高比（关）</translation>
    </message>
</context>
<context>
    <name>BarcodeButton</name>
    <message>
        <source>Click to copy the text</source>
        <translation>点击复制文字</translation>
    </message>
    <message>
        <source>Click to open the address</source>
        <translation>点击打开网址</translation>
    </message>
    <message>
        <source>Ctrl+click to open the address</source>
        <translation>Ctrl+点击可打开网址</translation>
    </message>
</context>
<context>
    <name>ColorBoard</name>
    <message>
        <source>Edit Color</source>
        <translation>编辑颜色</translation>
    </message>
</context>
<context>
    <name>ColorPicker</name>
    <message>
        <source>%1: next format</source>
        <translation>%1：下一种格式</translation>
    </message>
    <message>
        <source>%1: RGB/HEX</source>
        <translation>%1：RGB/HEX</translation>
    </message>
    <message>
        <source>%1: copy the color</source>
        <translation>%1：复制颜色</translation>
    </message>
</context>
<context>
    <name>CommandDialog</name>
    <message>
        <source>Commands explained</source>
        <translation>命令说明</translation>
    </message>
    <message>
        <source>All commands</source>
        <translation>所有命令</translation>
    </message>
    <message>
        <source>Add an option</source>
        <translation>添加选项</translation>
    </message>
    <message>
        <source>No name</source>
        <translation>未填写名称</translation>
    </message>
    <message>
        <source>Give the command a name first.</source>
        <translation>请先为命令命名。</translation>
    </message>
    <message>
        <source>No command</source>
        <translation>未填写命令</translation>
    </message>
    <message>
        <source>Enter a command, or choose one of the presets.</source>
        <translation>请输入命令，或选择一个预设。</translation>
    </message>
    <message>
        <source>Remove command</source>
        <translation>删除命令</translation>
    </message>
    <message>
        <source>Remove &quot;%1&quot; and its key?</source>
        <translation>要删除“%1”及其快捷键吗？</translation>
    </message>
    <message>
        <source>Edit command: %1</source>
        <translation>编辑命令：%1</translation>
    </message>
</context>
<context>
    <name>CommandPresets</name>
    <message>
        <source>Tool</source>
        <translation>工具</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>复制</translation>
    </message>
    <message>
        <source>Pin</source>
        <translation>贴图</translation>
    </message>
    <message>
        <source>Quick save</source>
        <translation>快速保存</translation>
    </message>
    <message>
        <source>Rectangle</source>
        <translation>矩形</translation>
    </message>
    <message>
        <source>Ellipse</source>
        <translation>椭圆</translation>
    </message>
    <message>
        <source>Line</source>
        <translation>直线</translation>
    </message>
    <message>
        <source>Arrow</source>
        <translation>箭头</translation>
    </message>
    <message>
        <source>Pencil</source>
        <translation>铅笔</translation>
    </message>
    <message>
        <source>Highlighter</source>
        <translation>荧光笔</translation>
    </message>
    <message>
        <source>Mosaic</source>
        <translation>马赛克</translation>
    </message>
    <message>
        <source>Blur</source>
        <translation>模糊</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>文字</translation>
    </message>
    <message>
        <source>Number</source>
        <translation>序号</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>放大镜</translation>
    </message>
    <message>
        <source>Eraser</source>
        <translation>橡皮擦</translation>
    </message>
    <message>
        <source>Do nothing</source>
        <translation>无操作</translation>
    </message>
    <message>
        <source>%1: %2</source>
        <translation>%1：%2</translation>
    </message>
    <message>
        <source>%1: %2/%3</source>
        <translation>%1：%2/%3</translation>
    </message>
</context>
<context>
    <name>Corvella</name>
    <message>
        <source>Invalid command</source>
        <translation>无效的命令</translation>
    </message>
    <message>
        <source>The command can&apos;t be understood. See the help about commands.</source>
        <translation>无法识别该命令。请参阅命令帮助。</translation>
    </message>
    <message>
        <source>Its output names something that is neither a target nor an image file.</source>
        <translation>其输出选项指定的既不是输出目标，也不是图片文件。</translation>
    </message>
    <message>
        <source>The program is already running and its tray icon is hidden. The command &quot;corvella open-preferences&quot; brings it back.</source>
        <translation>程序已在运行，但托盘图标已隐藏。运行命令“corvella open-preferences”可恢复图标。</translation>
    </message>
    <message>
        <source>The program is already running. You find it in the system tray.</source>
        <translation>程序已在运行，可在系统托盘中找到。</translation>
    </message>
    <message>
        <source>Pinned images: %1</source>
        <translation>贴图：%1</translation>
    </message>
    <message>
        <source>Pinned images: %1, %2 of them shown</source>
        <translation>贴图：%1，显示中：%2</translation>
    </message>
    <message>
        <source>Group: %1</source>
        <translation>分组：%1</translation>
    </message>
    <message>
        <source>Corvella %1</source>
        <translation>Corvella %1</translation>
    </message>
    <message>
        <source>Snip: %1</source>
        <translation>截图：%1</translation>
    </message>
    <message>
        <source>Paste: %1</source>
        <translation>粘贴：%1</translation>
    </message>
    <message>
        <source>Hotkeys are disabled</source>
        <translation>快捷键已禁用</translation>
    </message>
    <message>
        <source>You have the latest version.</source>
        <translation>已是最新版本。</translation>
    </message>
    <message>
        <source>Version %1 is available.</source>
        <translation>有新版本 %1 可用。</translation>
    </message>
    <message>
        <source>Press %1 or click the tray icon to take a screenshot.</source>
        <translation>按 %1 或点击托盘图标即可截图。</translation>
    </message>
    <message>
        <source>Click the tray icon to take a screenshot, or let a key of your desktop run this command: corvella snip</source>
        <translation>点击托盘图标即可截图，也可在桌面环境中为此命令设置快捷键：corvella snip</translation>
    </message>
    <message>
        <source>Click the tray icon to take a screenshot.</source>
        <translation>点击托盘图标即可截图。</translation>
    </message>
    <message>
        <source>Corvella is running</source>
        <translation>Corvella 正在运行</translation>
    </message>
    <message>
        <source>Corvella has been updated to %1.</source>
        <translation>Corvella 已更新到 %1。</translation>
    </message>
    <message>
        <source>Click here to see what is new.</source>
        <translation>点击此处查看新功能。</translation>
    </message>
    <message>
        <source>Hotkey:</source>
        <translation>快捷键：</translation>
    </message>
    <message>
        <source>Some hotkeys couldn&apos;t be registered</source>
        <translation>部分快捷键注册失败</translation>
    </message>
    <message>
        <source>%1 already exists.
Do you want to replace it?</source>
        <translation>%1 已存在。
要替换它吗？</translation>
    </message>
    <message>
        <source>Save Image</source>
        <translation>保存图片</translation>
    </message>
    <message>
        <source>Don&apos;t ask again</source>
        <translation>不再询问</translation>
    </message>
    <message>
        <source>Image not printed</source>
        <translation>图片打印失败</translation>
    </message>
    <message>
        <source>The printer didn&apos;t take the image.</source>
        <translation>打印机未接受该图片。</translation>
    </message>
    <message>
        <source>Saved to:</source>
        <translation>已保存到：</translation>
    </message>
    <message>
        <source>Image saved</source>
        <translation>图片已保存</translation>
    </message>
    <message>
        <source>Can&apos;t write the file:</source>
        <translation>无法写入文件：</translation>
    </message>
    <message>
        <source>Images not saved yet</source>
        <translation>图片尚未保存</translation>
    </message>
    <message>
        <source>This folder doesn&apos;t answer:</source>
        <translation>此文件夹没有响应：</translation>
    </message>
    <message>
        <source>Image not saved</source>
        <translation>图片保存失败</translation>
    </message>
    <message>
        <source>No image in this file</source>
        <translation>此文件中没有图片</translation>
    </message>
    <message>
        <source>Image group not changed</source>
        <translation>未切换贴图分组</translation>
    </message>
    <message>
        <source>There is no group &quot;%1&quot;.</source>
        <translation>没有名为“%1”的分组。</translation>
    </message>
    <message>
        <source>File not found</source>
        <translation>找不到文件</translation>
    </message>
    <message>
        <source>Command not started</source>
        <translation>命令未启动</translation>
    </message>
    <message>
        <source>There is no program &quot;%1&quot;.</source>
        <translation>没有程序“%1”。</translation>
    </message>
    <message>
        <source>Another Corvella is using those in %1. What you pin now comes back later as a group of its own.</source>
        <translation>%1 中的贴图正由另一个 Corvella 使用。现在贴出的图片以后会作为单独的分组恢复。</translation>
    </message>
    <message>
        <source>The folder %1 is missing. Its images come back with it at a later start, and what you pin now as a group of its own.</source>
        <translation>文件夹 %1 不存在。以后启动时若该文件夹可用，其中的贴图就会恢复。现在贴出的图片届时会作为单独的分组恢复。</translation>
    </message>
    <message>
        <source>Pinned images aren&apos;t available</source>
        <translation>贴图不可用</translation>
    </message>
    <message>
        <source>Image groups not restored</source>
        <translation>贴图分组恢复失败</translation>
    </message>
    <message>
        <source>The names of the image groups couldn&apos;t be read. What is left of them is kept in %1.</source>
        <translation>贴图分组的名称无法读取，其残留数据保存在 %1。</translation>
    </message>
    <message>
        <source>The program is already running.</source>
        <translation>程序已在运行。</translation>
    </message>
    <message>
        <source>Let a key of your desktop run this command to take a screenshot: corvella snip</source>
        <translation>在桌面环境中为此命令设置快捷键即可截图：corvella snip</translation>
    </message>
    <message>
        <source>Press %1 to take a screenshot.</source>
        <translation>按 %1 即可截图。</translation>
    </message>
    <message>
        <source>This command opens the menu: corvella show-tray-menu</source>
        <translation>此命令可打开菜单：corvella show-tray-menu</translation>
    </message>
    <message>
        <source>Not finished</source>
        <translation>未完成</translation>
    </message>
    <message>
        <source>The program ends before this is done:</source>
        <translation>程序在完成以下操作之前退出：</translation>
    </message>
    <message>
        <source>No image groups</source>
        <translation>没有图片组</translation>
    </message>
    <message>
        <source>They need &quot;Auto backup&quot; in the preferences.</source>
        <translation>需要在首选项中打开“自动备份”。</translation>
    </message>
</context>
<context>
    <name>CustomSnipDialog</name>
    <message>
        <source>s</source>
        <translation>秒</translation>
    </message>
    <message>
        <source>Add to presets</source>
        <translation>添加到预设</translation>
    </message>
    <message>
        <source>Edit presets...</source>
        <translation>编辑预设...</translation>
    </message>
</context>
<context>
    <name>DesktopNotices</name>
    <message>
        <source>Click here</source>
        <translation>点击此处</translation>
    </message>
</context>
<context>
    <name>GlobalShortcutContainer</name>
    <message>
        <source>Snip</source>
        <translation>截图</translation>
    </message>
    <message>
        <source>Snip the whole desktop</source>
        <translation>截取整个桌面</translation>
    </message>
    <message>
        <source>Snip the last area</source>
        <translation>截取上次的区域</translation>
    </message>
    <message>
        <source>Snip the active window</source>
        <translation>截取活动窗口</translation>
    </message>
    <message>
        <source>Snip the active screen</source>
        <translation>截取活动屏幕</translation>
    </message>
    <message>
        <source>Custom snip</source>
        <translation>自定义截图</translation>
    </message>
    <message>
        <source>Snip in 3 seconds</source>
        <translation>3 秒后截图</translation>
    </message>
    <message>
        <source>Snip and copy</source>
        <translation>截图并复制</translation>
    </message>
    <message>
        <source>Snip and save</source>
        <translation>截图并保存</translation>
    </message>
    <message>
        <source>Snip and recognize text</source>
        <translation>截图并识别文字</translation>
    </message>
    <message>
        <source>Pick a color</source>
        <translation>屏幕取色</translation>
    </message>
    <message>
        <source>Scan barcodes</source>
        <translation>扫描条码</translation>
    </message>
    <message>
        <source>Whiteboard</source>
        <translation>白板</translation>
    </message>
    <message>
        <source>Transparent whiteboard</source>
        <translation>透明白板</translation>
    </message>
    <message>
        <source>Paste</source>
        <translation>粘贴</translation>
    </message>
    <message>
        <source>Convert the clipboard to an image</source>
        <translation>将剪贴板内容转换为图片</translation>
    </message>
    <message>
        <source>Convert the clipboard to plain text</source>
        <translation>将剪贴板内容转换为纯文本</translation>
    </message>
    <message>
        <source>Hide/show all images</source>
        <translation>隐藏/显示所有贴图</translation>
    </message>
    <message>
        <source>Toggle mouse click-through</source>
        <translation>切换鼠标穿透</translation>
    </message>
    <message>
        <source>Cancel mouse click-through</source>
        <translation>取消鼠标穿透</translation>
    </message>
    <message>
        <source>Switch to another image group</source>
        <translation>切换到其他贴图分组</translation>
    </message>
    <message>
        <source>Switch to the next image group</source>
        <translation>切换到下一个贴图分组</translation>
    </message>
    <message>
        <source>Create an image group</source>
        <translation>新建贴图分组</translation>
    </message>
    <message>
        <source>Image group manager</source>
        <translation>贴图分组管理</translation>
    </message>
    <message>
        <source>Disable/enable hotkeys</source>
        <translation>禁用/启用快捷键</translation>
    </message>
    <message>
        <source>Disable/enable hot corners</source>
        <translation>禁用/启用热区</translation>
    </message>
    <message>
        <source>Preferences</source>
        <translation>首选项</translation>
    </message>
    <message>
        <source>Show the tray menu</source>
        <translation>显示托盘菜单</translation>
    </message>
    <message>
        <source>Lets mouse clicks pass through the image under the pointer, or takes them again when none is there.</source>
        <translation>让鼠标点击穿透指针下方的贴图；指针下方没有贴图时，恢复所有贴图对点击的响应。</translation>
    </message>
    <message>
        <source>Quick save and copy</source>
        <translation>快速保存并复制</translation>
    </message>
</context>
<context>
    <name>GroupManagerDialog</name>
    <message>
        <source>Remove image groups</source>
        <translation>删除贴图分组</translation>
    </message>
    <message>
        <source>Do you want to remove the selected groups with all their images (%1)?</source>
        <translation>要删除所选分组及其中的所有贴图（%1 张）吗？</translation>
    </message>
</context>
<context>
    <name>HelpDialog</name>
    <message>
        <source>Help</source>
        <translation>帮助</translation>
    </message>
    <message>
        <source>Pages:</source>
        <translation>页面：</translation>
    </message>
    <message>
        <source>Getting Started</source>
        <translation>基础操作</translation>
    </message>
    <message>
        <source>Key Bindings</source>
        <translation>快捷键一览</translation>
    </message>
    <message>
        <source>Command Line Options</source>
        <translation>命令行选项</translation>
    </message>
    <message>
        <source>Advanced Configs</source>
        <translation>高级设置</translation>
    </message>
    <message>
        <source>FAQ</source>
        <translation>常见问题</translation>
    </message>
    <message>
        <source>Troubleshooting</source>
        <translation>故障排除</translation>
    </message>
    <message>
        <source>Changelog</source>
        <translation>更新日志</translation>
    </message>
    <message>
        <source>Visit online</source>
        <translation>在线查看</translation>
    </message>
</context>
<context>
    <name>HotkeyRow</name>
    <message>
        <source>Edit command</source>
        <translation>编辑命令</translation>
    </message>
    <message>
        <source>%1:</source>
        <translation>%1：</translation>
    </message>
</context>
<context>
    <name>ImageGroups</name>
    <message>
        <source>Untitled group</source>
        <translation>未命名分组</translation>
    </message>
    <message>
        <source>The group title should not be empty.</source>
        <translation>分组名称不能为空。</translation>
    </message>
    <message>
        <source>Rename group</source>
        <translation>重命名分组</translation>
    </message>
    <message>
        <source>New title of the group &quot;%1&quot;:</source>
        <translation>分组“%1”的新名称：</translation>
    </message>
    <message>
        <source>Remove image group</source>
        <translation>删除贴图分组</translation>
    </message>
    <message>
        <source>Do you want to remove the group &quot;%1&quot; with all its images?</source>
        <translation>要删除分组“%1”及其中的所有贴图吗？</translation>
    </message>
    <message>
        <source>Images not moved</source>
        <translation>贴图移动失败</translation>
    </message>
    <message>
        <source>They couldn&apos;t be saved in the other group and stay where they are.</source>
        <translation>无法将贴图保存到目标分组，它们将留在原处。</translation>
    </message>
    <message>
        <source>Image group not changed</source>
        <translation>未切换贴图分组</translation>
    </message>
    <message>
        <source>The images of this group can&apos;t be saved at the moment. They stay on the screen.</source>
        <translation>此分组的贴图暂时无法保存，将继续留在屏幕上。</translation>
    </message>
    <message>
        <source>Pinned images not restored</source>
        <translation>贴图恢复失败</translation>
    </message>
    <message>
        <source>Some pinned images couldn&apos;t be read. What is left of them is kept in %1.</source>
        <translation>部分贴图无法读取，其残留数据保存在 %1。</translation>
    </message>
    <message>
        <source>Image group not created</source>
        <translation>未创建贴图分组</translation>
    </message>
    <message>
        <source>Its folder couldn&apos;t be written to %1.</source>
        <translation>无法在 %1 中创建其文件夹。</translation>
    </message>
    <message>
        <source>Image group not removed</source>
        <translation>未删除贴图分组</translation>
    </message>
    <message>
        <source>The disk with its images doesn&apos;t answer.</source>
        <translation>图片所在的磁盘没有响应。</translation>
    </message>
</context>
<context>
    <name>KeybindingModel</name>
    <message>
        <source>Left drag</source>
        <translation>左键拖动</translation>
    </message>
    <message>
        <source>Mouse wheel</source>
        <translation>鼠标滚轮</translation>
    </message>
    <message>
        <source>Choose an area</source>
        <translation>选择区域</translation>
    </message>
    <message>
        <source>Choose it from its center</source>
        <translation>从中心开始选择</translation>
    </message>
    <message>
        <source>Choose a square</source>
        <translation>选择正方形区域</translation>
    </message>
    <message>
        <source>Detect windows or their elements</source>
        <translation>检测窗口或窗口内的元素</translation>
    </message>
    <message>
        <source>Move the pointer by one pixel</source>
        <translation>将指针移动一个像素</translation>
    </message>
    <message>
        <source>Choose the screen, then all screens</source>
        <translation>选择当前屏幕，再按一次选择所有屏幕</translation>
    </message>
    <message>
        <source>Choose the area of the last snip</source>
        <translation>选择上次截图的区域</translation>
    </message>
    <message>
        <source>With Shift: back to a newer one</source>
        <translation>按住 Shift：返回较新的区域</translation>
    </message>
    <message>
        <source>Show an older or newer snip</source>
        <translation>显示更早或更新的截图</translation>
    </message>
    <message>
        <source>Show the color in another format</source>
        <translation>切换颜色格式</translation>
    </message>
    <message>
        <source>Copy the color under the pointer</source>
        <translation>复制指针处的颜色</translation>
    </message>
    <message>
        <source>Show or hide guide lines</source>
        <translation>显示或隐藏辅助线</translation>
    </message>
    <message>
        <source>Quit snipping</source>
        <translation>退出截图</translation>
    </message>
    <message>
        <source>Change the area</source>
        <translation>调整区域</translation>
    </message>
    <message>
        <source>Move it by one pixel</source>
        <translation>移动一个像素</translation>
    </message>
    <message>
        <source>Enlarge it by one pixel</source>
        <translation>扩大一个像素</translation>
    </message>
    <message>
        <source>Shrink it by one pixel</source>
        <translation>缩小一个像素</translation>
    </message>
    <message>
        <source>Round its corners</source>
        <translation>设置圆角</translation>
    </message>
    <message>
        <source>Annotate</source>
        <translation>标注</translation>
    </message>
    <message>
        <source>Show or hide the toolbar</source>
        <translation>显示或隐藏工具栏</translation>
    </message>
    <message>
        <source>Choose a tool</source>
        <translation>选择工具</translation>
    </message>
    <message>
        <source>Draw thinner or thicker lines</source>
        <translation>调细或调粗线条</translation>
    </message>
    <message>
        <source>Delete what is selected</source>
        <translation>删除所选内容</translation>
    </message>
    <message>
        <source>Undo</source>
        <translation>撤销</translation>
    </message>
    <message>
        <source>Output</source>
        <translation>输出</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>复制</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>保存</translation>
    </message>
    <message>
        <source>Quick save</source>
        <translation>快速保存</translation>
    </message>
    <message>
        <source>Pin to the screen</source>
        <translation>贴到屏幕</translation>
    </message>
    <message>
        <source>Copy the text in the image</source>
        <translation>复制图片中的文字</translation>
    </message>
    <message>
        <source>Print</source>
        <translation>打印</translation>
    </message>
    <message>
        <source>Pinned images</source>
        <translation>贴图</translation>
    </message>
    <message>
        <source>Zoom</source>
        <translation>缩放</translation>
    </message>
    <message>
        <source>Change the opacity</source>
        <translation>调整不透明度</translation>
    </message>
    <message>
        <source>Rotate to the left</source>
        <translation>向左旋转</translation>
    </message>
    <message>
        <source>Rotate to the right</source>
        <translation>向右旋转</translation>
    </message>
    <message>
        <source>Mirror horizontally</source>
        <translation>水平翻转</translation>
    </message>
    <message>
        <source>Mirror vertically</source>
        <translation>垂直翻转</translation>
    </message>
    <message>
        <source>Grayscale</source>
        <translation>灰度</translation>
    </message>
    <message>
        <source>Inverted colors</source>
        <translation>反色</translation>
    </message>
    <message>
        <source>Select all images</source>
        <translation>选择所有贴图</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>关闭</translation>
    </message>
    <message>
        <source>Destroy</source>
        <translation>销毁</translation>
    </message>
    <message>
        <source>Move the area by one pixel</source>
        <translation>将区域移动一个像素</translation>
    </message>
    <message>
        <source>Change the pen width</source>
        <translation>调整画笔粗细</translation>
    </message>
    <message>
        <source>Choose a smaller or larger element</source>
        <translation>选择更小或更大的元素</translation>
    </message>
    <message>
        <source>Grow or shrink the area</source>
        <translation>扩大或缩小区域</translation>
    </message>
    <message>
        <source>Frame the element under the pointer</source>
        <translation>框选光标处的元素</translation>
    </message>
    <message>
        <source>Select the whole screen</source>
        <translation>选择整个屏幕</translation>
    </message>
    <message>
        <source>Earlier or later area</source>
        <translation>更早或更新的区域</translation>
    </message>
    <message>
        <source>Show or hide the captured mouse pointer</source>
        <translation>显示或隐藏截取的鼠标指针</translation>
    </message>
    <message>
        <source>Take the screenshot again</source>
        <translation>重新截图</translation>
    </message>
</context>
<context>
    <name>LicenseDialog</name>
    <message>
        <source>Open source licenses</source>
        <translation>开源许可证</translation>
    </message>
    <message>
        <source>Open source software used in Corvella:</source>
        <translation>Corvella 使用的开源软件：</translation>
    </message>
    <message>
        <source>About Qt</source>
        <translation>关于 Qt</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>确定</translation>
    </message>
</context>
<context>
    <name>LocalShortcutContainer</name>
    <message>
        <source>The key already runs a command above.</source>
        <translation>上方已有命令使用了此快捷键。</translation>
    </message>
</context>
<context>
    <name>MouseActionEdit</name>
    <message>
        <source>None</source>
        <translation>无</translation>
    </message>
    <message>
        <source>Left click</source>
        <translation>左键单击</translation>
    </message>
    <message>
        <source>Double click</source>
        <translation>双击</translation>
    </message>
    <message>
        <source>Middle click</source>
        <translation>中键单击</translation>
    </message>
    <message>
        <source>Right click</source>
        <translation>右键单击</translation>
    </message>
</context>
<context>
    <name>NamingRulesDialog</name>
    <message>
        <source>the title of the window</source>
        <translation>窗口标题</translation>
    </message>
    <message>
        <source>its first 20 characters</source>
        <translation>窗口标题的前 20 个字符</translation>
    </message>
    <message>
        <source>an environment variable, such as your login name</source>
        <translation>环境变量，例如登录名</translation>
    </message>
    <message>
        <source>a dollar sign</source>
        <translation>美元符号</translation>
    </message>
    <message>
        <source>a percent sign</source>
        <translation>百分号</translation>
    </message>
    <message>
        <source>day: 1 to 31</source>
        <translation>日：1 到 31</translation>
    </message>
    <message>
        <source>day: 01 to 31</source>
        <translation>日：01 到 31</translation>
    </message>
    <message>
        <source>day of the week: Mon to Sun</source>
        <translation>星期：Mon 到 Sun</translation>
    </message>
    <message>
        <source>day of the week: Monday to Sunday</source>
        <translation>星期：Monday 到 Sunday</translation>
    </message>
    <message>
        <source>month: 1 to 12</source>
        <translation>月：1 到 12</translation>
    </message>
    <message>
        <source>month: 01 to 12</source>
        <translation>月：01 到 12</translation>
    </message>
    <message>
        <source>month: Jan to Dec</source>
        <translation>月：Jan 到 Dec</translation>
    </message>
    <message>
        <source>month: January to December</source>
        <translation>月：January 到 December</translation>
    </message>
    <message>
        <source>year: 00 to 99</source>
        <translation>年：00 到 99</translation>
    </message>
    <message>
        <source>year with four digits</source>
        <translation>四位数年份</translation>
    </message>
    <message>
        <source>hour: 0 to 23</source>
        <translation>时：0 到 23</translation>
    </message>
    <message>
        <source>hour: 00 to 23</source>
        <translation>时：00 到 23</translation>
    </message>
    <message>
        <source>minute: 0 to 59</source>
        <translation>分：0 到 59</translation>
    </message>
    <message>
        <source>minute: 00 to 59</source>
        <translation>分：00 到 59</translation>
    </message>
    <message>
        <source>second: 0 to 59</source>
        <translation>秒：0 到 59</translation>
    </message>
    <message>
        <source>second: 00 to 59</source>
        <translation>秒：00 到 59</translation>
    </message>
    <message>
        <source>thousandth of a second: 0 to 999</source>
        <translation>毫秒：0 到 999</translation>
    </message>
    <message>
        <source>thousandth of a second: 000 to 999</source>
        <translation>毫秒：000 到 999</translation>
    </message>
    <message>
        <source>time zone</source>
        <translation>时区</translation>
    </message>
    <message>
        <source>Naming Rules</source>
        <translation>命名规则</translation>
    </message>
    <message>
        <source>The end of a name says which type of file it is: %1</source>
        <translation>文件类型由扩展名决定：%1</translation>
    </message>
    <message>
        <source>Examples:</source>
        <translation>示例：</translation>
    </message>
    <message>
        <source>Between two %1 stands what is different for each picture:</source>
        <translation>两个 %1 之间填写因图片而异的内容：</translation>
    </message>
    <message>
        <source>These signs themselves are written twice:</source>
        <translation>要使用以下符号本身，请连写两次：</translation>
    </message>
    <message>
        <source>Between two %1 stand the parts of the date and the time:</source>
        <translation>两个 %1 之间填写日期和时间的组成部分：</translation>
    </message>
</context>
<context>
    <name>OcrWorker</name>
    <message>
        <source>The text recognition broke off.</source>
        <translation>文字识别意外中断。</translation>
    </message>
    <message>
        <source>Text not recognized</source>
        <translation>文字识别失败</translation>
    </message>
    <message>
        <source>No text was found in the image.</source>
        <translation>图片中没有找到文字。</translation>
    </message>
</context>
<context>
    <name>OptionsDialog</name>
    <message>
        <source>Preferences</source>
        <translation>首选项</translation>
    </message>
    <message>
        <source>Mouse drag:</source>
        <translation>鼠标拖动：</translation>
    </message>
    <message>
        <source>* Get the keys from %1</source>
        <translation>* 密钥获取地址：%1</translation>
    </message>
    <message>
        <source>$yyyy-MM-dd$ stands for the date and %title% for the title of the window.</source>
        <translation>$yyyy-MM-dd$ 表示日期，%title% 表示窗口标题。</translation>
    </message>
    <message>
        <source>Quick save writes the image here without asking.</source>
        <translation>快速保存时，图片会直接写入此处，不再询问。</translation>
    </message>
    <message>
        <source>Copies the text or the path that the image was made from.</source>
        <translation>复制用于生成该贴图的文字或路径。</translation>
    </message>
    <message>
        <source>Copy 3C76F4 in place of #3C76F4.</source>
        <translation>复制为 3C76F4，而不是 #3C76F4。</translation>
    </message>
    <message>
        <source>Never show lines from the edges of the area to those of the screen.</source>
        <translation>不显示从区域边缘延伸到屏幕边缘的线条。</translation>
    </message>
    <message>
        <source>Show which keys can be pressed.</source>
        <translation>显示当前可用的按键。</translation>
    </message>
    <message>
        <source>After the oldest area comes the latest again.</source>
        <translation>到达最早的区域后，再从最新的区域开始。</translation>
    </message>
    <message>
        <source>Also record what was neither saved nor copied.</source>
        <translation>同时记录既未保存也未复制的截图。</translation>
    </message>
    <message>
        <source>The mouse wheel changes neither the selected window nor the width of pens.</source>
        <translation>鼠标滚轮既不切换所选窗口，也不调整画笔粗细。</translation>
    </message>
    <message>
        <source>Dictionaries press Ctrl + C to read the selected text.</source>
        <translation>词典软件会模拟按下 Ctrl + C 来读取所选文字。</translation>
    </message>
    <message>
        <source>Image windows stay when you switch to another desktop.</source>
        <translation>切换到其他桌面时，贴图窗口仍然显示。</translation>
    </message>
    <message>
        <source>The longer side of an image window, in pixels.</source>
        <translation>贴图窗口较长一边的长度，以像素为单位。</translation>
    </message>
    <message>
        <source>How long the pointer must stay in the corner.</source>
        <translation>指针需要在角落停留的时间。</translation>
    </message>
    <message>
        <source>How often the position of the pointer is checked.</source>
        <translation>检查指针位置的间隔时间。</translation>
    </message>
    <message>
        <source>Hours between two checks.</source>
        <translation>两次检查之间的间隔小时数。</translation>
    </message>
    <message>
        <source>Range: %1</source>
        <translation>范围：%1</translation>
    </message>
    <message>
        <source>Copyright © %1 %2</source>
        <translation>版权所有 © %1 %2</translation>
    </message>
    <message>
        <source>Help</source>
        <translation>帮助</translation>
    </message>
    <message>
        <source>Website</source>
        <translation>网站</translation>
    </message>
    <message>
        <source>Problems and ideas</source>
        <translation>问题与建议</translation>
    </message>
    <message>
        <source>More</source>
        <translation>更多</translation>
    </message>
    <message>
        <source>Changelog</source>
        <translation>更新日志</translation>
    </message>
    <message>
        <source>FAQ</source>
        <translation>常见问题</translation>
    </message>
    <message>
        <source>Contact</source>
        <translation>联系方式</translation>
    </message>
    <message>
        <source>Translators</source>
        <translation>译者</translation>
    </message>
    <message>
        <source>Made with</source>
        <translation>使用的组件</translation>
    </message>
    <message>
        <source>None</source>
        <translation>无</translation>
    </message>
    <message>
        <source>Mouse wheel</source>
        <translation>鼠标滚轮</translation>
    </message>
    <message>
        <source>Right button drag</source>
        <translation>右键拖动</translation>
    </message>
    <message>
        <source>Note: you are going to switch to another configuration file. The settings in it be applied and all your current settings will be overridden.

Besides, you should not delete the default configuration file after this operation, because it records where to find your new configuration file.

Are you sure you want to switch to another configuration file?</source>
        <translation>注意：即将切换到另一个配置文件。该文件中的设置将会生效，并覆盖当前的所有设置。

此外，切换后请勿删除默认配置文件，因为其中记录了新配置文件的位置。

确定要切换到另一个配置文件吗？</translation>
    </message>
    <message>
        <source>Another configuration file</source>
        <translation>其他配置文件</translation>
    </message>
    <message>
        <source>This isn&apos;t a configuration file. It was left as it is.</source>
        <translation>这不是配置文件，未对其进行任何更改。</translation>
    </message>
    <message>
        <source>The new place couldn&apos;t be noted in %1. The next start will use the former file again.</source>
        <translation>无法在 %1 中记录新位置，下次启动时仍将使用原来的文件。</translation>
    </message>
    <message>
        <source>Off</source>
        <translation>关闭</translation>
    </message>
    <message>
        <source>Pin</source>
        <translation>贴图</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>复制</translation>
    </message>
    <message>
        <source>Copy and pin</source>
        <translation>复制并贴图</translation>
    </message>
    <message>
        <source>Annotate</source>
        <translation>标注</translation>
    </message>
    <message>
        <source>The toolbar for snipping</source>
        <translation>截图工具栏</translation>
    </message>
    <message>
        <source>The toolbars of all images</source>
        <translation>所有贴图的工具栏</translation>
    </message>
    <message>
        <source>The palette is on the clipboard.</source>
        <translation>调色板已复制到剪贴板。</translation>
    </message>
    <message>
        <source>There is no palette on the clipboard.</source>
        <translation>剪贴板中没有调色板。</translation>
    </message>
    <message>
        <source>The palette is imported.</source>
        <translation>调色板已导入。</translation>
    </message>
    <message>
        <source>Automatic</source>
        <translation>自动</translation>
    </message>
    <message>
        <source>Chinese and English</source>
        <translation>中文和英语</translation>
    </message>
    <message>
        <source>Chinese</source>
        <translation>中文</translation>
    </message>
    <message>
        <source>Chinese, rare characters</source>
        <translation>中文（生僻字）</translation>
    </message>
    <message>
        <source>Chinese, simplified</source>
        <translation>简体中文</translation>
    </message>
    <message>
        <source>Chinese, traditional</source>
        <translation>繁体中文</translation>
    </message>
    <message>
        <source>English</source>
        <translation>英语</translation>
    </message>
    <message>
        <source>Arabic</source>
        <translation>阿拉伯语</translation>
    </message>
    <message>
        <source>Bulgarian</source>
        <translation>保加利亚语</translation>
    </message>
    <message>
        <source>Czech</source>
        <translation>捷克语</translation>
    </message>
    <message>
        <source>Danish</source>
        <translation>丹麦语</translation>
    </message>
    <message>
        <source>Dutch</source>
        <translation>荷兰语</translation>
    </message>
    <message>
        <source>Finnish</source>
        <translation>芬兰语</translation>
    </message>
    <message>
        <source>French</source>
        <translation>法语</translation>
    </message>
    <message>
        <source>German</source>
        <translation>德语</translation>
    </message>
    <message>
        <source>Greek</source>
        <translation>希腊语</translation>
    </message>
    <message>
        <source>Hindi</source>
        <translation>印地语</translation>
    </message>
    <message>
        <source>Croatian</source>
        <translation>克罗地亚语</translation>
    </message>
    <message>
        <source>Hungarian</source>
        <translation>匈牙利语</translation>
    </message>
    <message>
        <source>Indonesian</source>
        <translation>印度尼西亚语</translation>
    </message>
    <message>
        <source>Italian</source>
        <translation>意大利语</translation>
    </message>
    <message>
        <source>Japanese</source>
        <translation>日语</translation>
    </message>
    <message>
        <source>Korean</source>
        <translation>韩语</translation>
    </message>
    <message>
        <source>Malay</source>
        <translation>马来语</translation>
    </message>
    <message>
        <source>Norwegian</source>
        <translation>挪威语</translation>
    </message>
    <message>
        <source>Polish</source>
        <translation>波兰语</translation>
    </message>
    <message>
        <source>Portuguese</source>
        <translation>葡萄牙语</translation>
    </message>
    <message>
        <source>Romanian</source>
        <translation>罗马尼亚语</translation>
    </message>
    <message>
        <source>Russian</source>
        <translation>俄语</translation>
    </message>
    <message>
        <source>Slovenian</source>
        <translation>斯洛文尼亚语</translation>
    </message>
    <message>
        <source>Spanish</source>
        <translation>西班牙语</translation>
    </message>
    <message>
        <source>Swedish</source>
        <translation>瑞典语</translation>
    </message>
    <message>
        <source>Thai</source>
        <translation>泰语</translation>
    </message>
    <message>
        <source>Turkish</source>
        <translation>土耳其语</translation>
    </message>
    <message>
        <source>Ukrainian</source>
        <translation>乌克兰语</translation>
    </message>
    <message>
        <source>Vietnamese</source>
        <translation>越南语</translation>
    </message>
    <message>
        <source>Transparent</source>
        <translation>透明</translation>
    </message>
    <message>
        <source>Transparent, but takes clicks</source>
        <translation>透明，但响应点击</translation>
    </message>
    <message>
        <source>Dark checkerboard</source>
        <translation>深色棋盘格</translation>
    </message>
    <message>
        <source>Light checkerboard</source>
        <translation>浅色棋盘格</translation>
    </message>
    <message>
        <source>Custom color</source>
        <translation>自定义颜色</translation>
    </message>
    <message>
        <source>Close the image</source>
        <translation>关闭贴图</translation>
    </message>
    <message>
        <source>Destroy the image</source>
        <translation>销毁贴图</translation>
    </message>
    <message>
        <source>Choose the background color</source>
        <translation>选择背景颜色</translation>
    </message>
    <message>
        <source>Corvella pins texts as images.</source>
        <translation>Corvella 可将文字转换为图片并贴到屏幕上。</translation>
    </message>
    <message>
        <source>Rectangle/Ellipse</source>
        <translation>矩形/椭圆</translation>
    </message>
    <message>
        <source>Line/Arrow</source>
        <translation>直线/箭头</translation>
    </message>
    <message>
        <source>Pencil</source>
        <translation>铅笔</translation>
    </message>
    <message>
        <source>Highlighter</source>
        <translation>荧光笔</translation>
    </message>
    <message>
        <source>Mosaic/Blur</source>
        <translation>马赛克/模糊</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>文字</translation>
    </message>
    <message>
        <source>Number</source>
        <translation>序号</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>放大镜</translation>
    </message>
    <message>
        <source>Eraser</source>
        <translation>橡皮擦</translation>
    </message>
    <message>
        <source>Copy to clipboard</source>
        <translation>复制到剪贴板</translation>
    </message>
    <message>
        <source>Pin to screen</source>
        <translation>贴到屏幕</translation>
    </message>
    <message>
        <source>Save to file</source>
        <translation>保存为文件</translation>
    </message>
    <message>
        <source>Quick save</source>
        <translation>快速保存</translation>
    </message>
    <message>
        <source>No proxy</source>
        <translation>不使用代理</translation>
    </message>
    <message>
        <source>System proxy</source>
        <translation>系统代理</translation>
    </message>
    <message>
        <source>Checking for updates...</source>
        <translation>正在检查更新...</translation>
    </message>
    <message>
        <source>Check for updates</source>
        <translation>检查更新</translation>
    </message>
    <message>
        <source>Trace</source>
        <translation>跟踪</translation>
    </message>
    <message>
        <source>Debug</source>
        <translation>调试</translation>
    </message>
    <message>
        <source>Info</source>
        <translation>信息</translation>
    </message>
    <message>
        <source>Warnings</source>
        <translation>警告</translation>
    </message>
    <message>
        <source>Errors</source>
        <translation>错误</translation>
    </message>
    <message>
        <source>Critical errors</source>
        <translation>严重错误</translation>
    </message>
    <message>
        <source>There is no log file.</source>
        <translation>没有日志文件。</translation>
    </message>
    <message>
        <source>%1:</source>
        <translation>%1：</translation>
    </message>
    <message>
        <source>Standard</source>
        <translation>标准</translation>
    </message>
    <message>
        <source>Standard with positions</source>
        <translation>标准（含位置）</translation>
    </message>
    <message>
        <source>High accuracy</source>
        <translation>高精度</translation>
    </message>
    <message>
        <source>High accuracy with positions</source>
        <translation>高精度（含位置）</translation>
    </message>
    <message>
        <source>None</source>
        <comment>color values</comment>
        <translation>无</translation>
    </message>
</context>
<context>
    <name>PaintBar</name>
    <message>
        <source>Custom Color</source>
        <translation>自定义颜色</translation>
    </message>
    <message>
        <source>Drag to draw a line, or click from point to point to draw a polyline.
Press Tab to switch between lines and arrows.</source>
        <translation>拖动可绘制直线，逐点单击可绘制折线。
按 Tab 键可在直线和箭头之间切换。</translation>
    </message>
    <message>
        <source>Click to switch the effect. Turn the wheel to change its strength.</source>
        <translation>点击可切换效果，滚动滚轮可调整强度。</translation>
    </message>
    <message>
        <source>Redo</source>
        <translation>重做</translation>
    </message>
    <message>
        <source>Rectangle/Ellipse</source>
        <translation>矩形/椭圆</translation>
    </message>
    <message>
        <source>Line/Arrow</source>
        <translation>直线/箭头</translation>
    </message>
    <message>
        <source>Pencil</source>
        <translation>铅笔</translation>
    </message>
    <message>
        <source>Highlighter</source>
        <translation>荧光笔</translation>
    </message>
    <message>
        <source>Mosaic/Blur</source>
        <translation>马赛克/模糊</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>文字</translation>
    </message>
    <message>
        <source>Number</source>
        <translation>序号</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>放大镜</translation>
    </message>
    <message>
        <source>Eraser</source>
        <translation>橡皮擦</translation>
    </message>
    <message>
        <source>Recognize text</source>
        <translation>识别文字</translation>
    </message>
    <message>
        <source>Bold</source>
        <translation>粗体</translation>
    </message>
    <message>
        <source>Italic</source>
        <translation>斜体</translation>
    </message>
    <message>
        <source>Outline</source>
        <translation>描边</translation>
    </message>
    <message>
        <source>Background</source>
        <translation>背景</translation>
    </message>
    <message>
        <source>Magnify without annotations</source>
        <translation>放大时不含标注</translation>
    </message>
    <message>
        <source>Switch between line and arrow</source>
        <translation>切换直线和箭头</translation>
    </message>
    <message>
        <source>Radius:</source>
        <translation>半径：</translation>
    </message>
    <message>
        <source>Opacity:</source>
        <translation>不透明度：</translation>
    </message>
    <message>
        <source>Width:</source>
        <translation>宽度：</translation>
    </message>
    <message>
        <source>Outline Color</source>
        <translation>描边颜色</translation>
    </message>
    <message>
        <source>Background Color</source>
        <translation>背景颜色</translation>
    </message>
    <message>
        <source>Fill</source>
        <translation>填充</translation>
    </message>
    <message>
        <source>Filled rectangle</source>
        <translation>填充矩形</translation>
    </message>
    <message>
        <source>Click to switch between mosaic and blur, turn the wheel to change the strength</source>
        <translation>点击可切换马赛克和模糊，滚动滚轮可调整强度</translation>
    </message>
    <message>
        <source>Click to switch between smooth and sharp pixels, turn the wheel to change the zoom</source>
        <translation>点击可切换平滑和锐利像素，滚动滚轮可调整放大倍数</translation>
    </message>
    <message>
        <source>Turn the wheel over a pen to change its width.</source>
        <translation>在画笔上滚动滚轮可调整其粗细。</translation>
    </message>
    <message>
        <source>Shadow Color</source>
        <translation>阴影颜色</translation>
    </message>
    <message>
        <source>Border Color</source>
        <translation>边框颜色</translation>
    </message>
</context>
<context>
    <name>PaintView</name>
    <message>
        <source>Image not pinned</source>
        <translation>未能贴图</translation>
    </message>
    <message>
        <source>Pinned images aren&apos;t available yet.</source>
        <translation>贴图功能暂不可用。</translation>
    </message>
</context>
<context>
    <name>Paster</name>
    <message>
        <source>Background color</source>
        <translation>背景颜色</translation>
    </message>
    <message>
        <source>Destroy images</source>
        <translation>销毁贴图</translation>
    </message>
    <message>
        <source>Close images</source>
        <translation>关闭贴图</translation>
    </message>
    <message>
        <source>Destroy the %1 selected images? They can&apos;t be brought back.</source>
        <translation>要销毁所选的 %1 张贴图吗？销毁后无法恢复。</translation>
    </message>
    <message>
        <source>Close the %1 selected images?</source>
        <translation>要关闭所选的 %1 张贴图吗？</translation>
    </message>
    <message>
        <source>Ctrl+W closes the image</source>
        <translation>按 Ctrl+W 可关闭贴图</translation>
    </message>
    <message>
        <source>Clicks go through the image</source>
        <translation>鼠标点击将穿透贴图</translation>
    </message>
    <message>
        <source>The image takes clicks again</source>
        <translation>贴图已恢复响应点击</translation>
    </message>
    <message>
        <source>Playing</source>
        <translation>正在播放</translation>
    </message>
    <message>
        <source>Paused</source>
        <translation>已暂停</translation>
    </message>
    <message>
        <source>Speed: %1×</source>
        <translation>速度：%1×</translation>
    </message>
    <message>
        <source>Color of the image</source>
        <translation>贴图颜色</translation>
    </message>
    <message>
        <source>Images (%1)</source>
        <translation>图片 (%1)</translation>
    </message>
    <message>
        <source>All files (*)</source>
        <translation>所有文件 (*)</translation>
    </message>
    <message>
        <source>Replace image</source>
        <translation>替换贴图</translation>
    </message>
    <message>
        <source>A double click closes an image. This one stays until the next double click.</source>
        <translation>双击可关闭贴图。本次暂不关闭，再次双击即可关闭。</translation>
    </message>
    <message>
        <source>Zoom: %1 %</source>
        <translation>缩放：%1%</translation>
    </message>
    <message>
        <source>Opacity: %1 %</source>
        <translation>不透明度：%1%</translation>
    </message>
    <message>
        <source>Speed: %1 %</source>
        <translation>速度：%1%</translation>
    </message>
    <message>
        <source>Put the tool away</source>
        <translation>取消选择工具</translation>
    </message>
    <message>
        <source>Show the whole image</source>
        <translation>显示完整贴图</translation>
    </message>
    <message>
        <source>Turn the thumbnail into an image</source>
        <translation>将缩略图转为贴图</translation>
    </message>
    <message>
        <source>Pause</source>
        <translation>暂停</translation>
    </message>
    <message>
        <source>Play</source>
        <translation>播放</translation>
    </message>
    <message>
        <source>Previous frame</source>
        <translation>上一帧</translation>
    </message>
    <message>
        <source>Next frame</source>
        <translation>下一帧</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>复制</translation>
    </message>
    <message>
        <source>Copy at 100 %</source>
        <translation>按 100% 复制</translation>
    </message>
    <message>
        <source>Save as...</source>
        <translation>另存为...</translation>
    </message>
    <message>
        <source>Save at 100 % as...</source>
        <translation>按 100% 另存为...</translation>
    </message>
    <message>
        <source>Export the selected images...</source>
        <translation>导出所选贴图...</translation>
    </message>
    <message>
        <source>Output options</source>
        <translation>输出选项</translation>
    </message>
    <message>
        <source>Copy the text on the image</source>
        <translation>复制贴图上的文字</translation>
    </message>
    <message>
        <source>Recognize text</source>
        <translation>识别文字</translation>
    </message>
    <message>
        <source>Copy path</source>
        <translation>复制路径</translation>
    </message>
    <message>
        <source>Copy text</source>
        <translation>复制文字</translation>
    </message>
    <message>
        <source>Copy HTML</source>
        <translation>复制 HTML</translation>
    </message>
    <message>
        <source>Change the color...</source>
        <translation>更改颜色...</translation>
    </message>
    <message>
        <source>Copy %1: %2</source>
        <translation>复制 %1：%2</translation>
    </message>
    <message>
        <source>Annotation toolbar</source>
        <translation>标注工具栏</translation>
    </message>
    <message>
        <source>Show annotations</source>
        <translation>显示标注</translation>
    </message>
    <message>
        <source>Ignore the text&apos;s format</source>
        <translation>忽略文字格式</translation>
    </message>
    <message>
        <source>Shadow</source>
        <translation>阴影</translation>
    </message>
    <message>
        <source>Always on top</source>
        <translation>置顶</translation>
    </message>
    <message>
        <source>Hide all others</source>
        <translation>隐藏其他贴图</translation>
    </message>
    <message>
        <source>Show the others again</source>
        <translation>重新显示其他贴图</translation>
    </message>
    <message>
        <source>Select all</source>
        <translation>全选</translation>
    </message>
    <message>
        <source>Zoom</source>
        <translation>缩放</translation>
    </message>
    <message>
        <source>Other size...</source>
        <translation>其他大小...</translation>
    </message>
    <message>
        <source>Now %1</source>
        <translation>当前 %1</translation>
    </message>
    <message>
        <source>Smooth scaling</source>
        <translation>平滑缩放</translation>
    </message>
    <message>
        <source>Background</source>
        <translation>背景</translation>
    </message>
    <message>
        <source>Transparent</source>
        <translation>透明</translation>
    </message>
    <message>
        <source>Transparent, but takes clicks</source>
        <translation>透明，但响应点击</translation>
    </message>
    <message>
        <source>Dark checkerboard</source>
        <translation>深色棋盘格</translation>
    </message>
    <message>
        <source>Light checkerboard</source>
        <translation>浅色棋盘格</translation>
    </message>
    <message>
        <source>Custom color...</source>
        <translation>自定义颜色...</translation>
    </message>
    <message>
        <source>Image</source>
        <translation>图片</translation>
    </message>
    <message>
        <source>Rotate left</source>
        <translation>向左旋转</translation>
    </message>
    <message>
        <source>Rotate right</source>
        <translation>向右旋转</translation>
    </message>
    <message>
        <source>Mirror horizontally</source>
        <translation>水平翻转</translation>
    </message>
    <message>
        <source>Mirror vertically</source>
        <translation>垂直翻转</translation>
    </message>
    <message>
        <source>Grayscale</source>
        <translation>灰度</translation>
    </message>
    <message>
        <source>Inverted colors</source>
        <translation>反色</translation>
    </message>
    <message>
        <source>Replace by the clipboard</source>
        <translation>替换为剪贴板内容</translation>
    </message>
    <message>
        <source>Replace by a file...</source>
        <translation>替换为文件...</translation>
    </message>
    <message>
        <source>Show in folder</source>
        <translation>在文件夹中显示</translation>
    </message>
    <message>
        <source>Move to group</source>
        <translation>移到分组</translation>
    </message>
    <message>
        <source>New group...</source>
        <translation>新建分组...</translation>
    </message>
    <message>
        <source>Desktop</source>
        <translation>桌面</translation>
    </message>
    <message>
        <source>All desktops</source>
        <translation>所有桌面</translation>
    </message>
    <message>
        <source>This desktop</source>
        <translation>当前桌面</translation>
    </message>
    <message>
        <source>Desktop %1</source>
        <translation>桌面 %1</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>关闭</translation>
    </message>
    <message>
        <source>Destroy</source>
        <translation>销毁</translation>
    </message>
    <message>
        <source>yes</source>
        <translation>是</translation>
    </message>
    <message>
        <source>no</source>
        <translation>否</translation>
    </message>
    <message>
        <source>Group</source>
        <translation>分组</translation>
    </message>
    <message>
        <source>Speed</source>
        <translation>速度</translation>
    </message>
    <message>
        <source>Opacity</source>
        <translation>不透明度</translation>
    </message>
    <message>
        <source>Rotation</source>
        <translation>旋转</translation>
    </message>
    <message>
        <source>Mirrored horizontally</source>
        <translation>水平翻转</translation>
    </message>
    <message>
        <source>Mirrored vertically</source>
        <translation>垂直翻转</translation>
    </message>
    <message>
        <source>Inverted</source>
        <translation>反色</translation>
    </message>
    <message>
        <source>%1: %2</source>
        <translation>%1：%2</translation>
    </message>
    <message>
        <source>Close the %1 selected images? Of these, %2 can be brought back.</source>
        <translation>要关闭所选的 %1 张贴图吗？其中 %2 张可以恢复。</translation>
    </message>
</context>
<context>
    <name>PinStore</name>
    <message>
        <source>Pinned images not saved</source>
        <translation>贴图保存失败</translation>
    </message>
    <message>
        <source>The state of the pinned images couldn&apos;t be written to the disk. Saving it is tried again.</source>
        <translation>无法将贴图状态写入磁盘，将重试保存。</translation>
    </message>
    <message>
        <source>Saving the pinned images</source>
        <translation>保存贴图</translation>
    </message>
</context>
<context>
    <name>PinnedWindows</name>
    <message>
        <source>The file holds no image that can be read, or one that is too large:</source>
        <translation>文件中没有可读取的图片，或图片过大：</translation>
    </message>
    <message>
        <source>Image not pinned</source>
        <translation>未能贴图</translation>
    </message>
    <message>
        <source>Pin images</source>
        <translation>贴图</translation>
    </message>
    <message numerus="yes">
        <source>Do you want to pin %n images?</source>
        <translation>
            <numerusform>要贴上 %n 张图片吗？</numerusform>
        </translation>
    </message>
    <message>
        <source>All images take clicks again</source>
        <translation>所有贴图已恢复响应点击</translation>
    </message>
    <message>
        <source>The disk with the file doesn&apos;t answer:</source>
        <translation>文件所在的磁盘没有响应：</translation>
    </message>
</context>
<context>
    <name>PixelUnitButton</name>
    <message>
        <source>Pixels (px)</source>
        <translation>像素 (px)</translation>
    </message>
    <message>
        <source>Device-independent pixels (dip)</source>
        <translation>设备无关像素 (dip)</translation>
    </message>
</context>
<context>
    <name>PlusMinusButton</name>
    <message>
        <source>Corner radius: scroll the mouse wheel to change it</source>
        <translation>圆角半径：滚动鼠标滚轮可调整</translation>
    </message>
</context>
<context>
    <name>QKeySequenceEdit</name>
    <message>
        <source>Press shortcut</source>
        <translation>请按下快捷键</translation>
    </message>
</context>
<context>
    <name>QShortcut</name>
    <message>
        <source>Ctrl</source>
        <translation>Ctrl</translation>
    </message>
    <message>
        <source>Shift</source>
        <translation>Shift</translation>
    </message>
    <message>
        <source>Alt</source>
        <translation>Alt</translation>
    </message>
    <message>
        <source>Space</source>
        <translation>空格</translation>
    </message>
    <message>
        <source>Del</source>
        <translation>Del</translation>
    </message>
    <message>
        <source>Esc</source>
        <translation>Esc</translation>
    </message>
    <message>
        <source>Meta</source>
        <translation>Win</translation>
    </message>
</context>
<context>
    <name>RoundedCornerButton</name>
    <message>
        <source>Rounded corners (%1)</source>
        <translation>圆角（%1）</translation>
    </message>
    <message>
        <source>on</source>
        <translation>开</translation>
    </message>
    <message>
        <source>off</source>
        <translation>关</translation>
    </message>
</context>
<context>
    <name>ScreenGrabber</name>
    <message>
        <source>The desktop refuses screenshots</source>
        <translation>桌面环境拒绝了截图请求</translation>
    </message>
    <message>
        <source>It was told so once and doesn&apos;t ask again. Click here to be asked at the next capture.</source>
        <translation>截图权限此前已被拒绝，因此不会再次询问。点击此处后，下次截图时会重新询问。</translation>
    </message>
    <message>
        <source>The desktop provides no screenshots</source>
        <translation>桌面不提供截图服务</translation>
    </message>
    <message>
        <source>Install its part of xdg-desktop-portal and log in again. sway needs xdg-desktop-portal-wlr, xdg-desktop-portal-gtk and grim.</source>
        <translation>请安装该桌面对应的 xdg-desktop-portal 组件，然后重新登录。sway 需要 xdg-desktop-portal-wlr、xdg-desktop-portal-gtk 和 grim。</translation>
    </message>
    <message>
        <source>The desktop didn&apos;t answer.</source>
        <translation>桌面环境没有响应。</translation>
    </message>
</context>
<context>
    <name>ScreenGrabber_x11</name>
    <message>
        <source>The X server hides the screen from programs that it doesn&apos;t trust. With ssh use -Y, not -X.</source>
        <translation>X 服务器不让它不信任的程序看到屏幕。使用 ssh 时请用 -Y，不要用 -X。</translation>
    </message>
</context>
<context>
    <name>SettingBinder</name>
    <message>
        <source>Choose a folder</source>
        <translation>选择文件夹</translation>
    </message>
    <message>
        <source>Choose a file</source>
        <translation>选择文件</translation>
    </message>
    <message>
        <source>Choose a color</source>
        <translation>选择颜色</translation>
    </message>
    <message>
        <source>Choose a font</source>
        <translation>选择字体</translation>
    </message>
    <message>
        <source>Sound files (*.wav)</source>
        <translation>声音文件 (*.wav)</translation>
    </message>
</context>
<context>
    <name>Settings</name>
    <message>
        <source>Settings can&apos;t be saved</source>
        <translation>无法保存设置</translation>
    </message>
    <message>
        <source>The settings file can&apos;t be written. Changes will be lost when the program ends.</source>
        <translation>无法写入设置文件。程序退出后，更改将会丢失。</translation>
    </message>
    <message>
        <source>The settings file can&apos;t be read. Until it can, the built-in settings apply and changes are lost when the program ends.</source>
        <translation>无法读取设置文件。在恢复读取之前，将使用内置设置，所做更改会在程序退出后丢失。</translation>
    </message>
</context>
<context>
    <name>ShortcutEdit</name>
    <message>
        <source>The shortcut is switched off at the moment.</source>
        <translation>该快捷键目前已停用。</translation>
    </message>
    <message>
        <source>The shortcut is too simple and would not be registered.</source>
        <translation>该快捷键过于简单，不会被注册。</translation>
    </message>
    <message>
        <source>The shortcut is already in use.</source>
        <translation>该快捷键已被使用。</translation>
    </message>
    <message>
        <source>The shortcut has already been registered by another program.</source>
        <translation>该快捷键已被其他程序注册。</translation>
    </message>
    <message>
        <source>The shortcut cannot be recognized.</source>
        <translation>无法识别该快捷键。</translation>
    </message>
</context>
<context>
    <name>SizePresetsDialog</name>
    <message>
        <source>Edit presets</source>
        <translation>编辑预设</translation>
    </message>
    <message>
        <source>Format:
• For size: width height
• For region: left top width height

• Can name your preset by appending the name at the end of the line
• Can use &quot;---&quot; as seperator

Examples:
500 500
200 200 100 100
---
1280 720 720p
200 50 20 20 icon</source>
        <translation>格式：
• 大小：宽 高
• 区域：左 上 宽 高

• 在行末添加名称可为预设命名
• 可用“---”作为分隔线

示例：
500 500
200 200 100 100
---
1280 720 720p
200 50 20 20 图标</translation>
    </message>
</context>
<context>
    <name>SnipOutput</name>
    <message>
        <source>Click here to open the snip again.</source>
        <translation>点击此处重新打开截图。</translation>
    </message>
</context>
<context>
    <name>Snipper</name>
    <message>
        <source>Quit snipping</source>
        <translation>退出截图</translation>
    </message>
    <message>
        <source>Do you want to quit snipping?</source>
        <translation>要退出截图吗？</translation>
    </message>
    <message>
        <source>&amp;Don&apos;t ask again</source>
        <translation>不再询问(&amp;D)</translation>
    </message>
    <message>
        <source>Size of the area</source>
        <translation>区域大小</translation>
    </message>
    <message>
        <source>Error: cannot detect display device. Please restart Corvella.</source>
        <translation>错误：检测不到显示设备。请重新启动 Corvella。</translation>
    </message>
    <message>
        <source>No snip was taken</source>
        <translation>未能截图</translation>
    </message>
    <message>
        <source>Another capture is open.</source>
        <translation>另一个截图正在进行。</translation>
    </message>
    <message>
        <source>No QR code / barcode detected.</source>
        <translation>未检测到二维码/条形码。</translation>
    </message>
    <message>
        <source>QR code / barcode scan result</source>
        <translation>二维码/条形码扫描结果</translation>
    </message>
    <message>
        <source>Press Esc twice quickly to leave the whiteboard.</source>
        <translation>快速按两次 Esc 可退出白板。</translation>
    </message>
    <message>
        <source>The last area is on none of the screens.</source>
        <translation>上次的区域不在任何屏幕上。</translation>
    </message>
    <message>
        <source>A file dialog is open.</source>
        <translation>有一个文件对话框已打开。</translation>
    </message>
</context>
<context>
    <name>TesseractOcr</name>
    <message>
        <source>The program tesseract failed.</source>
        <translation>tesseract 程序运行失败。</translation>
    </message>
    <message>
        <source>Install the package tesseract-ocr, or choose a web service in the preferences and enter your keys for it.</source>
        <translation>请安装软件包 tesseract-ocr，或在首选项中选择网络服务并填写相应密钥。</translation>
    </message>
</context>
<context>
    <name>TrayMenu</name>
    <message>
        <source>Preferences</source>
        <translation>首选项</translation>
    </message>
    <message>
        <source>Help</source>
        <translation>帮助</translation>
    </message>
    <message>
        <source>Restart</source>
        <translation>重新启动</translation>
    </message>
    <message>
        <source>Exit</source>
        <translation>退出</translation>
    </message>
    <message>
        <source>Snip</source>
        <translation>截图</translation>
    </message>
    <message>
        <source>Paste</source>
        <translation>粘贴</translation>
    </message>
    <message>
        <source>Disable hotkeys</source>
        <translation>禁用快捷键</translation>
    </message>
    <message>
        <source>Move off-screen images back (%1)</source>
        <translation>找回屏幕外的 %1 张贴图</translation>
    </message>
    <message>
        <source>Hide images</source>
        <translation>隐藏贴图</translation>
    </message>
    <message>
        <source>Show images</source>
        <translation>显示贴图</translation>
    </message>
    <message>
        <source>Remove empty groups</source>
        <translation>删除空分组</translation>
    </message>
    <message>
        <source>New group</source>
        <translation>新建分组</translation>
    </message>
    <message>
        <source>Group manager</source>
        <translation>分组管理</translation>
    </message>
    <message>
        <source>Image groups</source>
        <translation>贴图分组</translation>
    </message>
    <message>
        <source>Rename</source>
        <translation>重命名</translation>
    </message>
    <message>
        <source>Remove</source>
        <translation>删除</translation>
    </message>
    <message>
        <source>Open config file</source>
        <translation>打开配置文件</translation>
    </message>
    <message>
        <source>Open log file</source>
        <translation>打开日志文件</translation>
    </message>
    <message>
        <source>Flush log</source>
        <translation>将日志写入磁盘</translation>
    </message>
    <message>
        <source>Developer</source>
        <translation>开发者</translation>
    </message>
    <message>
        <source>New version available</source>
        <translation>有新版本可用</translation>
    </message>
    <message>
        <source>Check for updates</source>
        <translation>检查更新</translation>
    </message>
    <message>
        <source>Checking for updates</source>
        <translation>正在检查更新</translation>
    </message>
    <message>
        <source>Clear snip history</source>
        <translation>清除截图历史</translation>
    </message>
</context>
<context>
    <name>UpdateChecker</name>
    <message>
        <source>The list of updates is damaged in line %1.</source>
        <translation>更新列表的第 %1 行已损坏。</translation>
    </message>
    <message>
        <source>Can&apos;t unpack the update: %1 (error %2)</source>
        <translation>无法解压更新：%1（错误 %2）</translation>
    </message>
    <message>
        <source>The update has been unpacked.</source>
        <translation>更新已解压。</translation>
    </message>
    <message>
        <source>Can&apos;t look for updates: %1</source>
        <translation>无法检查更新：%1</translation>
    </message>
    <message>
        <source>The download failed: %1</source>
        <translation>下载失败：%1</translation>
    </message>
    <message>
        <source>Downloading the update...</source>
        <translation>正在下载更新...</translation>
    </message>
    <message>
        <source>the connection was lost.</source>
        <translation>连接已断开。</translation>
    </message>
    <message>
        <source>the server answered with error %1.</source>
        <translation>服务器返回错误 %1。</translation>
    </message>
    <message>
        <source>the file isn&apos;t the one that was announced.</source>
        <translation>文件与发布信息不符。</translation>
    </message>
    <message>
        <source>it can&apos;t be saved in %1. Is the disk full?</source>
        <translation>无法保存到 %1。磁盘是否已满？</translation>
    </message>
    <message>
        <source>Saved as %1</source>
        <translation>已保存为 %1</translation>
    </message>
    <message>
        <source>The update has been downloaded and can be installed now.</source>
        <translation>更新已下载，现在可以安装。</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>关闭</translation>
    </message>
    <message>
        <source>Show in folder</source>
        <translation>在文件夹中显示</translation>
    </message>
    <message>
        <source>The update couldn&apos;t be downloaded.</source>
        <translation>无法下载更新。</translation>
    </message>
    <message>
        <source>Please try again later.</source>
        <translation>请稍后重试。</translation>
    </message>
    <message>
        <source>The package has been removed.</source>
        <translation>更新包已删除。</translation>
    </message>
    <message>
        <source>The package can&apos;t be removed.</source>
        <translation>无法删除更新包。</translation>
    </message>
</context>
<context>
    <name>UpdaterDialog</name>
    <message>
        <source>Checking...</source>
        <translation>正在检查...</translation>
    </message>
    <message>
        <source>Check again</source>
        <translation>重新检查</translation>
    </message>
    <message>
        <source>Hide</source>
        <translation>隐藏</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>取消</translation>
    </message>
    <message>
        <source>There are no release notes.</source>
        <translation>没有发行说明。</translation>
    </message>
    <message>
        <source>Update</source>
        <translation>更新</translation>
    </message>
    <message>
        <source>Close the window without the update?</source>
        <translation>要关闭窗口而不更新吗？</translation>
    </message>
</context>
<context>
    <name>WebOcrProvider</name>
    <message>
        <source>The web service answered something unknown.</source>
        <translation>网络服务返回了无法识别的内容。</translation>
    </message>
    <message>
        <source>Enter your keys for the web service in the preferences, or install the package tesseract-ocr and choose it there.</source>
        <translation>请在首选项中填写网络服务的密钥，或安装软件包 tesseract-ocr 并在首选项中选用它。</translation>
    </message>
    <message>
        <source>%1 didn&apos;t answer in time.</source>
        <translation>%1 响应超时。</translation>
    </message>
    <message>
        <source>%1 refused your keys. Check them in the preferences.</source>
        <translation>%1 拒绝了密钥。请在首选项中检查密钥。</translation>
    </message>
    <message>
        <source>%1 answered with the error %2.</source>
        <translation>%1 返回错误 %2。</translation>
    </message>
    <message>
        <source>%1 can&apos;t be reached: %2</source>
        <translation>无法连接 %1：%2</translation>
    </message>
    <message>
        <source>The answer of %1 broke off.</source>
        <translation>%1 的应答中断了。</translation>
    </message>
</context>
<context>
    <name>commanddialog</name>
    <message>
        <source>Add command</source>
        <translation>添加命令</translation>
    </message>
    <message>
        <source>Name:</source>
        <translation>名称：</translation>
    </message>
    <message>
        <source>Presets</source>
        <translation>预设</translation>
    </message>
    <message>
        <source>Command:</source>
        <translation>命令：</translation>
    </message>
    <message>
        <source>Test</source>
        <translation>测试</translation>
    </message>
    <message>
        <source>Ignored list:</source>
        <translation>忽略列表：</translation>
    </message>
    <message>
        <source>Enter executable names/paths separated by commas (e.g. a.exe, games/*)</source>
        <translation>输入可执行文件的名称或路径，以逗号分隔（例如 a.exe, games/*）</translation>
    </message>
    <message>
        <source>Remove</source>
        <translation>删除</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>确定</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>取消</translation>
    </message>
</context>
<context>
    <name>customsnipdialog</name>
    <message>
        <source>Custom snip</source>
        <translation>自定义截图</translation>
    </message>
    <message>
        <source>Top left:</source>
        <translation>左上：</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>大小：</translation>
    </message>
    <message>
        <source>Preset</source>
        <translation>预设</translation>
    </message>
    <message>
        <source>Delay:</source>
        <translation>延迟：</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>确定</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>取消</translation>
    </message>
</context>
<context>
    <name>groupmanager</name>
    <message>
        <source>Manage Groups</source>
        <translation>管理分组</translation>
    </message>
    <message>
        <source>Image groups:</source>
        <translation>贴图分组：</translation>
    </message>
</context>
<context>
    <name>keybindingdialog</name>
    <message>
        <source>Key Bindings</source>
        <translation>快捷键一览</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>复制</translation>
    </message>
</context>
<context>
    <name>newgroup</name>
    <message>
        <source>Create New Group</source>
        <translation>新建分组</translation>
    </message>
    <message>
        <source>Group name:</source>
        <translation>分组名称：</translation>
    </message>
    <message>
        <source>Activate after creation</source>
        <translation>创建后切换到该分组</translation>
    </message>
</context>
<context>
    <name>optionsdialog</name>
    <message>
        <source>General</source>
        <translation>常规</translation>
    </message>
    <message>
        <source>Language:</source>
        <translation>语言：</translation>
    </message>
    <message>
        <source>The interface language of Corvella</source>
        <translation>Corvella 的界面语言</translation>
    </message>
    <message>
        <source>Run Corvella when the operating system starts.</source>
        <translation>操作系统启动时运行 Corvella。</translation>
    </message>
    <message>
        <source>Run on system startup</source>
        <translation>开机自动启动</translation>
    </message>
    <message>
        <source>Run as administrator for startup.</source>
        <translation>开机启动时以管理员身份运行。</translation>
    </message>
    <message>
        <source>As administrator</source>
        <translation>以管理员身份</translation>
    </message>
    <message>
        <source>So that the global hotkeys are effective when the active window has administrator privileges.</source>
        <translation>使全局快捷键在活动窗口拥有管理员权限时仍然有效。</translation>
    </message>
    <message>
        <source>Automatically backup the status of the snipping window as well as the image windows, so that they can be recovered the next time you open Corvella.</source>
        <translation>自动备份截图窗口和贴图窗口的状态，以便下次打开 Corvella 时恢复。</translation>
    </message>
    <message>
        <source>Auto backup</source>
        <translation>自动备份</translation>
    </message>
    <message>
        <source>Improve the response speed of snipping by automatically reloading dlls periodically.</source>
        <translation>定期自动重新加载 DLL，提高截图的响应速度。</translation>
    </message>
    <message>
        <source>Keep responsive</source>
        <translation>保持快速响应</translation>
    </message>
    <message>
        <source>Add more commands to the tray menu.</source>
        <translation>在托盘菜单中添加更多命令。</translation>
    </message>
    <message>
        <source>Enhanced tray menu</source>
        <translation>增强型托盘菜单</translation>
    </message>
    <message>
        <source>If checked, image windows will not be scaled when moving across screens of different DPIs.
It&apos;s also useful for remote desktop connections to keep window arrangement.</source>
        <translation>选中后，贴图窗口在不同 DPI 的屏幕之间移动时不会缩放。
使用远程桌面连接时，也有助于保持窗口布局。</translation>
    </message>
    <message>
        <source>Disable window scaling on high DPI</source>
        <translation>高 DPI 下禁用窗口缩放</translation>
    </message>
    <message>
        <source>Log level:</source>
        <translation>日志级别：</translation>
    </message>
    <message>
        <source>Open log file</source>
        <translation>打开日志文件</translation>
    </message>
    <message>
        <source>Configuration Storage</source>
        <translation>配置存储</translation>
    </message>
    <message>
        <source>Path:</source>
        <translation>路径：</translation>
    </message>
    <message>
        <source>Open containing folder</source>
        <translation>打开所在文件夹</translation>
    </message>
    <message>
        <source>Open the config file in your default text editor.</source>
        <translation>用默认文本编辑器打开配置文件。</translation>
    </message>
    <message>
        <source>Open</source>
        <translation>打开</translation>
    </message>
    <message>
        <source>Change the location of the config file.</source>
        <translation>更改配置文件的位置。</translation>
    </message>
    <message>
        <source>Change</source>
        <translation>更改</translation>
    </message>
    <message>
        <source>Hover over an option to see its detailed explanation.</source>
        <translation>将指针悬停在选项上可查看详细说明。</translation>
    </message>
    <message>
        <source>Restore all settings on this page to their default states.</source>
        <translation>将此页面上的所有设置恢复为默认值。</translation>
    </message>
    <message>
        <source>Restore Defaults</source>
        <translation>恢复默认值</translation>
    </message>
    <message>
        <source>Interface</source>
        <translation>界面</translation>
    </message>
    <message>
        <source>Interface font:</source>
        <translation>界面字体：</translation>
    </message>
    <message>
        <source>Theme color:</source>
        <translation>主题颜色：</translation>
    </message>
    <message>
        <source>Tray icon:</source>
        <translation>托盘图标：</translation>
    </message>
    <message>
        <source>Use default tray icon.</source>
        <translation>使用默认托盘图标。</translation>
    </message>
    <message>
        <source>Auto</source>
        <translation>自动</translation>
    </message>
    <message>
        <source>Use tray icon with custom color.</source>
        <translation>使用自定义颜色的托盘图标。</translation>
    </message>
    <message>
        <source>Set the color for the tray icon.</source>
        <translation>设置托盘图标的颜色。</translation>
    </message>
    <message>
        <source>Custom</source>
        <translation>自定义</translation>
    </message>
    <message>
        <source>Follow system theme</source>
        <translation>跟随系统主题</translation>
    </message>
    <message>
        <source>The theme color of Corvella</source>
        <translation>Corvella 的主题颜色</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>放大镜</translation>
    </message>
    <message>
        <source>Show up automatically for:</source>
        <translation>自动显示于：</translation>
    </message>
    <message>
        <source>Normal snip</source>
        <translation>普通截图</translation>
    </message>
    <message>
        <source>Super snip</source>
        <translation>超级截图</translation>
    </message>
    <message>
        <source>Color values:</source>
        <translation>颜色值：</translation>
    </message>
    <message>
        <source>No &apos;#&apos;</source>
        <translation>不含“#”</translation>
    </message>
    <message>
        <source>Show HEX values in uppercase</source>
        <translation>以大写显示 HEX 值</translation>
    </message>
    <message>
        <source>Color space:</source>
        <translation>色彩空间：</translation>
    </message>
    <message>
        <source>Show:</source>
        <translation>显示：</translation>
    </message>
    <message>
        <source>Grid lines</source>
        <translation>网格线</translation>
    </message>
    <message>
        <source>Screen coordinate</source>
        <translation>屏幕坐标</translation>
    </message>
    <message>
        <source>Usage tips</source>
        <translation>使用提示</translation>
    </message>
    <message>
        <source>Magnification level:</source>
        <translation>放大倍数：</translation>
    </message>
    <message>
        <source>Toolbar</source>
        <translation>工具栏</translation>
    </message>
    <message>
        <source>Use separate colors for different shapes</source>
        <translation>不同图形使用各自的颜色</translation>
    </message>
    <message>
        <source>Enable selecting any types of drawn annotations on hovering.
If unchecked, only the active type of annotations can be selected on hovering.</source>
        <translation>悬停时可选中任意类型的已有标注。
如不选中，则只能选中当前类型的标注。</translation>
    </message>
    <message>
        <source>Free select</source>
        <translation>自由选择</translation>
    </message>
    <message>
        <source>Disable reedition for Eraser</source>
        <translation>禁止再次编辑橡皮擦痕迹</translation>
    </message>
    <message>
        <source>Show &quot;Share&quot; button</source>
        <translation>显示“分享”按钮</translation>
    </message>
    <message>
        <source>Restart Corvella for the change to take effect.
Corvella must not be run as elevated in order to show the &quot;Share&quot; button.</source>
        <translation>重新启动 Corvella 后生效。
要显示“分享”按钮，Corvella 不能以提升的权限运行。</translation>
    </message>
    <message>
        <source>Number of pen sizes:</source>
        <translation>画笔粗细的数量：</translation>
    </message>
    <message>
        <source>Restart Corvella for the change to take effect.</source>
        <translation>重新启动 Corvella 后生效。</translation>
    </message>
    <message>
        <source>Palette</source>
        <translation>调色板</translation>
    </message>
    <message>
        <source>Number of colors:</source>
        <translation>颜色数量：</translation>
    </message>
    <message>
        <source>Click or drag the color buttons to customize the palette.</source>
        <translation>点击或拖动颜色按钮可自定义调色板。</translation>
    </message>
    <message>
        <source>Apply to</source>
        <translation>应用到</translation>
    </message>
    <message>
        <source>Import from clipboard</source>
        <translation>从剪贴板导入</translation>
    </message>
    <message>
        <source>Export to clipboard</source>
        <translation>导出到剪贴板</translation>
    </message>
    <message>
        <source>Snip</source>
        <translation>截图</translation>
    </message>
    <message>
        <source>Display</source>
        <translation>显示</translation>
    </message>
    <message>
        <source>Border width:</source>
        <translation>边框宽度：</translation>
    </message>
    <message>
        <source>Set the width of the border around the snipping area.</source>
        <translation>设置截图区域边框的宽度。</translation>
    </message>
    <message>
        <source>px</source>
        <translation>px</translation>
    </message>
    <message>
        <source>Mask color:</source>
        <translation>遮罩颜色：</translation>
    </message>
    <message>
        <source>The mask color of snipping</source>
        <translation>截图时的遮罩颜色</translation>
    </message>
    <message>
        <source>Show anchors around the snipping area.</source>
        <translation>在截图区域周围显示控制点。</translation>
    </message>
    <message>
        <source>Show anchors</source>
        <translation>显示控制点</translation>
    </message>
    <message>
        <source>Anchors&apos; border color:</source>
        <translation>控制点边框颜色：</translation>
    </message>
    <message>
        <source>In the magnifier, show:</source>
        <translation>在放大镜中显示：</translation>
    </message>
    <message>
        <source>Show the mask in the magnifier.</source>
        <translation>在放大镜中显示遮罩。</translation>
    </message>
    <message>
        <source>mask</source>
        <translation>遮罩</translation>
    </message>
    <message>
        <source>Show the border of the snipping area in the magnifier.</source>
        <translation>在放大镜中显示截图区域的边框。</translation>
    </message>
    <message>
        <source>border</source>
        <translation>边框</translation>
    </message>
    <message>
        <source>Show the anchors in the magnifier.</source>
        <translation>在放大镜中显示控制点。</translation>
    </message>
    <message>
        <source>anchors</source>
        <translation>控制点</translation>
    </message>
    <message>
        <source>Automatically show the fullscreen cross lines every time you start snipping.</source>
        <translation>每次开始截图时自动显示全屏十字线。</translation>
    </message>
    <message>
        <source>Show fullscreen cross lines</source>
        <translation>显示全屏十字线</translation>
    </message>
    <message>
        <source>Never show auxiliary lines</source>
        <translation>不显示辅助线</translation>
    </message>
    <message>
        <source>Show key binding tips</source>
        <translation>显示快捷键提示</translation>
    </message>
    <message>
        <source>Behavior</source>
        <translation>行为</translation>
    </message>
    <message>
        <source>Auto detect the regions of windows when snipping.</source>
        <translation>截图时自动检测窗口区域。</translation>
    </message>
    <message>
        <source>Auto detect windows</source>
        <translation>自动检测窗口</translation>
    </message>
    <message>
        <source>Hide the 1x1 region indicator before you decide the snipping region.</source>
        <translation>确定截图区域之前，隐藏 1 × 1 的区域指示。</translation>
    </message>
    <message>
        <source>Hide 1x1</source>
        <translation>隐藏 1 × 1</translation>
    </message>
    <message>
        <source>Auto detect the regions of UI elements (like buttons and menus) when snipping.</source>
        <translation>截图时自动检测界面元素（如按钮和菜单）的区域。</translation>
    </message>
    <message>
        <source>Auto detect UI elements</source>
        <translation>自动检测界面元素</translation>
    </message>
    <message>
        <source>You can also temporarily toggle it by pressing the Tab key when snipping.</source>
        <translation>截图时也可以按 Tab 键临时切换。</translation>
    </message>
    <message>
        <source>Capture the cursor by default.</source>
        <translation>默认截取光标。</translation>
    </message>
    <message>
        <source>Capture the cursor</source>
        <translation>截取光标</translation>
    </message>
    <message>
        <source>You can also show/hide the captured cursor via the ` or ! key when snipping.</source>
        <translation>截图时也可以按 ` 或 ! 键显示或隐藏截取的光标。</translation>
    </message>
    <message>
        <source>Disable completely</source>
        <translation>完全禁用</translation>
    </message>
    <message>
        <source>Check this if you never need cursor capture.
You will gain better response time on entering snipping.</source>
        <translation>如果从不需要截取光标，请选中此项。
这样可以更快地进入截图。</translation>
    </message>
    <message>
        <source>Adjust colors for screenshots taken on HDR monitors</source>
        <translation>校正 HDR 显示器截图的颜色</translation>
    </message>
    <message>
        <source>Quit snipping if any window of other programs is activated.</source>
        <translation>其他程序的窗口被激活时退出截图。</translation>
    </message>
    <message>
        <source>Quit snipping if any other window is activated</source>
        <translation>其他窗口被激活时退出截图</translation>
    </message>
    <message>
        <source>Disable masking when File Dialog is shown</source>
        <translation>显示文件对话框时不使用遮罩</translation>
    </message>
    <message>
        <source>Default annotation:</source>
        <translation>默认标注工具：</translation>
    </message>
    <message>
        <source>Max number of history areas:</source>
        <translation>历史区域数量上限：</translation>
    </message>
    <message>
        <source>Loop</source>
        <translation>循环</translation>
    </message>
    <message>
        <source>Max number of history records:</source>
        <translation>历史截图数量上限：</translation>
    </message>
    <message>
        <source>Set the max number of history records for snipping, which are stored in history/snip.</source>
        <translation>设置历史截图的数量上限，历史截图保存在 history/snip 中。</translation>
    </message>
    <message>
        <source>Include unsaved screenshots</source>
        <translation>包含未保存的截图</translation>
    </message>
    <message>
        <source>Sound Effect</source>
        <translation>音效</translation>
    </message>
    <message>
        <source>Sound file:</source>
        <translation>声音文件：</translation>
    </message>
    <message>
        <source>Play</source>
        <translation>播放</translation>
    </message>
    <message>
        <source>When:</source>
        <translation>播放时机：</translation>
    </message>
    <message>
        <source>Play a sound effect if a screenshot is saved to clipboard.</source>
        <translation>截图复制到剪贴板时播放音效。</translation>
    </message>
    <message>
        <source>Copy to clipboard</source>
        <translation>复制到剪贴板</translation>
    </message>
    <message>
        <source>Play a sound effect if a screenshot is saved via Quick Save.</source>
        <translation>通过快速保存来保存截图时播放音效。</translation>
    </message>
    <message>
        <source>Quick Save</source>
        <translation>快速保存</translation>
    </message>
    <message>
        <source>Pick a sound file (.wav).</source>
        <translation>选择声音文件 (.wav)。</translation>
    </message>
    <message>
        <source>Keys</source>
        <translation>按键</translation>
    </message>
    <message>
        <source>Disable mouse scrolling</source>
        <translation>禁用鼠标滚轮</translation>
    </message>
    <message>
        <source>Ask for confirmation when Esc is pressed</source>
        <translation>按 Esc 键时要求确认</translation>
    </message>
    <message>
        <source>Ignore simulated &quot;Copy&quot; commands from other programs</source>
        <translation>忽略其他程序模拟的“复制”命令</translation>
    </message>
    <message>
        <source>Ignore Win key:</source>
        <translation>忽略 Win 键：</translation>
    </message>
    <message>
        <source>Ignore the left Windows key when snipping.</source>
        <translation>截图时忽略左侧的 Windows 键。</translation>
    </message>
    <message>
        <source>Left</source>
        <translation>左</translation>
    </message>
    <message>
        <source>Ignore the right Windows key when snipping.</source>
        <translation>截图时忽略右侧的 Windows 键。</translation>
    </message>
    <message>
        <source>Right</source>
        <translation>右</translation>
    </message>
    <message>
        <source>Actions</source>
        <translation>操作</translation>
    </message>
    <message>
        <source>Double-click:</source>
        <translation>双击：</translation>
    </message>
    <message>
        <source>Which action to perform for double-click when snipping.</source>
        <translation>截图时双击所执行的操作。</translation>
    </message>
    <message>
        <source>then</source>
        <translation>然后</translation>
    </message>
    <message>
        <source>quit snipping</source>
        <translation>退出截图</translation>
    </message>
    <message>
        <source>Middle-click:</source>
        <translation>中键单击：</translation>
    </message>
    <message>
        <source>Which action to perform for middle-click when snipping.</source>
        <translation>截图时单击中键所执行的操作。</translation>
    </message>
    <message>
        <source>&apos;Enter&apos; key:</source>
        <translation>Enter 键：</translation>
    </message>
    <message>
        <source>Which action to perform for pressing &apos;Enter&apos; when snipping.</source>
        <translation>截图时按 Enter 键所执行的操作。</translation>
    </message>
    <message>
        <source>Paste</source>
        <translation>粘贴</translation>
    </message>
    <message>
        <source>Let new image windows have shadows.
You can also find this option in the context menu of individual image window.</source>
        <translation>为新的贴图窗口添加阴影。
也可以在各个贴图窗口的右键菜单中设置此选项。</translation>
    </message>
    <message>
        <source>Window shadow</source>
        <translation>窗口阴影</translation>
    </message>
    <message>
        <source>Set the color of the window shadow.</source>
        <translation>设置窗口阴影的颜色。</translation>
    </message>
    <message>
        <source>Enable hotkeys on the context menu of image windows.</source>
        <translation>在贴图窗口的右键菜单中启用助记键。</translation>
    </message>
    <message>
        <source>Mnemonics on the context menu</source>
        <translation>右键菜单助记键</translation>
    </message>
    <message>
        <source>Default background mode:</source>
        <translation>默认背景模式：</translation>
    </message>
    <message>
        <source>Default opacity:</source>
        <translation>默认不透明度：</translation>
    </message>
    <message>
        <source>Set the default opacity for new image windows.
Range: 10 - 100</source>
        <translation>设置新贴图窗口的默认不透明度。
范围：10 - 100</translation>
    </message>
    <message>
        <source>Max window size:</source>
        <translation>窗口大小上限：</translation>
    </message>
    <message>
        <source>Fast thumbnail size:</source>
        <translation>快速缩略图大小：</translation>
    </message>
    <message>
        <source>If the source is a screenshot, show it where you snipped.
If disabled, it would always be shown at the center of the primary screen.</source>
        <translation>如果来源是截图，则显示在截图时的位置。
如果禁用，则始终显示在主屏幕中央。</translation>
    </message>
    <message>
        <source>Use snipping position</source>
        <translation>使用截图时的位置</translation>
    </message>
    <message>
        <source>If not checked, zoom to the top-left corner.</source>
        <translation>如不选中，则以左上角为基准缩放。</translation>
    </message>
    <message>
        <source>Zoom at mouse position</source>
        <translation>以鼠标位置为中心缩放</translation>
    </message>
    <message>
        <source>This may cause flickers.</source>
        <translation>可能会导致闪烁。</translation>
    </message>
    <message>
        <source>Let new images use smooth scaling when zooming.
You can also find this option in the context menu of individual image window.</source>
        <translation>新贴图缩放时使用平滑缩放。
也可以在各个贴图窗口的右键菜单中设置此选项。</translation>
    </message>
    <message>
        <source>Smooth scaling</source>
        <translation>平滑缩放</translation>
    </message>
    <message>
        <source>Pin on all virtual desktops</source>
        <translation>贴到所有虚拟桌面</translation>
    </message>
    <message>
        <source>Let the &apos;reset&apos; operation work on thumbnail too.</source>
        <translation>使“重置”操作也适用于缩略图。</translation>
    </message>
    <message>
        <source>Reset on thumbnail</source>
        <translation>重置也适用于缩略图</translation>
    </message>
    <message>
        <source>Let the image window be translucent if its border is flashing.</source>
        <translation>贴图窗口的边框闪烁时，使窗口半透明。</translation>
    </message>
    <message>
        <source>Translucent when flashing</source>
        <translation>闪烁时半透明</translation>
    </message>
    <message>
        <source>Flash the image windows after you have switched to another image group.</source>
        <translation>切换到其他贴图分组后，使贴图窗口闪烁。</translation>
    </message>
    <message>
        <source>Flash after switching to another group</source>
        <translation>切换到其他分组后闪烁</translation>
    </message>
    <message>
        <source>When you paste, automatically hide all image windows, if any image window is currently flashing.</source>
        <translation>粘贴时，如果有贴图窗口正在闪烁，则自动隐藏所有贴图窗口。</translation>
    </message>
    <message>
        <source>Hide all images if you paste when any image is flashing</source>
        <translation>有贴图闪烁时粘贴，则隐藏所有贴图</translation>
    </message>
    <message>
        <source>If not checked, the original window will be automatically hidden for drag-and-drop.</source>
        <translation>如不选中，拖放时会自动隐藏原窗口。</translation>
    </message>
    <message>
        <source>Preserve the original window for drag-and-drop</source>
        <translation>拖放时保留原窗口</translation>
    </message>
    <message>
        <source>Hide all image windows when File Dialog is shown</source>
        <translation>显示文件对话框时隐藏所有贴图窗口</translation>
    </message>
    <message>
        <source>Ask for confirmation on closing multiple images</source>
        <translation>关闭多张贴图时要求确认</translation>
    </message>
    <message>
        <source>Ask for confirmation on destroying multiple images</source>
        <translation>销毁多张贴图时要求确认</translation>
    </message>
    <message>
        <source>When a new image is pasted:</source>
        <translation>粘贴新贴图时：</translation>
    </message>
    <message>
        <source>Let the border of a new image window flash.</source>
        <translation>使新贴图窗口的边框闪烁。</translation>
    </message>
    <message>
        <source>Flash</source>
        <translation>闪烁</translation>
    </message>
    <message>
        <source>Let the new image window gain keyboard focus.</source>
        <translation>使新贴图窗口获得键盘焦点。</translation>
    </message>
    <message>
        <source>Activate</source>
        <translation>激活</translation>
    </message>
    <message>
        <source>Max recoverable closed images:</source>
        <translation>可恢复的已关闭贴图数量上限：</translation>
    </message>
    <message>
        <source>A closed image window can be recovered by another pasting if the number of closed images does not reach the limit.
When the limit is reached, the oldest one will be destroyed.</source>
        <translation>已关闭的贴图数量未达到上限时，再次粘贴即可恢复已关闭的贴图窗口。
达到上限时，最早关闭的贴图将被销毁。</translation>
    </message>
    <message>
        <source>Conversion</source>
        <translation>转换</translation>
    </message>
    <message>
        <source>Text to Image</source>
        <translation>文字转图片</translation>
    </message>
    <message>
        <source>Always treat text as plain text when converting text to image.</source>
        <translation>将文字转换为图片时，始终按纯文本处理。</translation>
    </message>
    <message>
        <source>Always ignore HTML formats</source>
        <translation>始终忽略 HTML 格式</translation>
    </message>
    <message>
        <source>If you copy an image file, the first paste will show the image, the second paste will show the file path.
If you copy a non-image file, a paste will immediately show the file path.
If this option is checked, the above features will be disabled.</source>
        <translation>复制图片文件后，第一次粘贴会显示图片，第二次粘贴会显示文件路径。
复制非图片文件后，粘贴会直接显示文件路径。
选中此项将禁用上述功能。</translation>
    </message>
    <message>
        <source>Never paste file paths</source>
        <translation>从不粘贴文件路径</translation>
    </message>
    <message>
        <source>Page margin:</source>
        <translation>页边距：</translation>
    </message>
    <message>
        <source>The blank space around the text</source>
        <translation>文字四周的空白</translation>
    </message>
    <message>
        <source>Max width:</source>
        <translation>最大宽度：</translation>
    </message>
    <message>
        <source>The max width of the image converted from text</source>
        <translation>由文字转换的图片的最大宽度</translation>
    </message>
    <message>
        <source>Font:</source>
        <translation>字体：</translation>
    </message>
    <message>
        <source>The font used for plain text conversion</source>
        <translation>转换纯文本时使用的字体</translation>
    </message>
    <message>
        <source>Colors:</source>
        <translation>颜色：</translation>
    </message>
    <message>
        <source>The background color used for plain text conversion</source>
        <translation>转换纯文本时使用的背景颜色</translation>
    </message>
    <message>
        <source>Background</source>
        <translation>背景</translation>
    </message>
    <message>
        <source>The text color used for plain text conversion</source>
        <translation>转换纯文本时使用的文字颜色</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>文字</translation>
    </message>
    <message>
        <source>Text-to-image conversion preview</source>
        <translation>文字转图片预览</translation>
    </message>
    <message>
        <source>Output</source>
        <translation>输出</translation>
    </message>
    <message>
        <source>File</source>
        <translation>文件</translation>
    </message>
    <message>
        <source>Image quality:</source>
        <translation>图片质量：</translation>
    </message>
    <message>
        <source>Set the default output image quality.</source>
        <translation>设置默认的输出图片质量。</translation>
    </message>
    <message>
        <source>Range: 0 to 100 or -1.
Specify 0 to obtain small compressed files, 100 for large uncompressed files.
Specify -1 to let Corvella decide for you.</source>
        <translation>范围：0 到 100，或 -1。
0 表示压缩后的小文件，100 表示未压缩的大文件。
-1 表示由 Corvella 自动决定。</translation>
    </message>
    <message>
        <source>Manual Save</source>
        <translation>手动保存</translation>
    </message>
    <message>
        <source>File name:</source>
        <translation>文件名：</translation>
    </message>
    <message>
        <source>Preview:</source>
        <translation>预览：</translation>
    </message>
    <message>
        <source>Remember last used image extension</source>
        <translation>记住上次使用的图片扩展名</translation>
    </message>
    <message>
        <source>Show notification</source>
        <translation>显示通知</translation>
    </message>
    <message>
        <source>Browse the quick save folder.</source>
        <translation>浏览快速保存文件夹。</translation>
    </message>
    <message>
        <source>Open Folder</source>
        <translation>打开文件夹</translation>
    </message>
    <message>
        <source>Change the quick save folder.</source>
        <translation>更改快速保存文件夹。</translation>
    </message>
    <message>
        <source>Change Folder</source>
        <translation>更改文件夹</translation>
    </message>
    <message>
        <source>Auto Save</source>
        <translation>自动保存</translation>
    </message>
    <message>
        <source>Automatically save every screenshot will be saved to this folder.</source>
        <translation>每张截图都会自动保存到此文件夹。</translation>
    </message>
    <message>
        <source>Browse the auto save folder.</source>
        <translation>浏览自动保存文件夹。</translation>
    </message>
    <message>
        <source>Change the auto save folder.</source>
        <translation>更改自动保存文件夹。</translation>
    </message>
    <message>
        <source>Naming Rules</source>
        <translation>命名规则</translation>
    </message>
    <message>
        <source>Clipboard</source>
        <translation>剪贴板</translation>
    </message>
    <message>
        <source>Copy as Windows Bitmap:</source>
        <translation>复制为 Windows 位图：</translation>
    </message>
    <message>
        <source>Let the image be copied as Windows Bitmap, so that you
can then paste it into some special applications.
However, in the meantime, the alpha channel of the image is lost.</source>
        <translation>将图片复制为 Windows 位图，
以便粘贴到某些特殊的应用程序中。
但图片会因此丢失 Alpha 通道。</translation>
    </message>
    <message>
        <source>Screenshot</source>
        <translation>截图</translation>
    </message>
    <message>
        <source>Image windows</source>
        <translation>贴图窗口</translation>
    </message>
    <message>
        <source>Copy image as file:</source>
        <translation>将图片复制为文件：</translation>
    </message>
    <message>
        <source>Always</source>
        <translation>始终</translation>
    </message>
    <message>
        <source>Disable</source>
        <translation>禁用</translation>
    </message>
    <message>
        <source>Text Recognition</source>
        <translation>文字识别</translation>
    </message>
    <message>
        <source>Play sound on completion</source>
        <translation>完成时播放声音</translation>
    </message>
    <message>
        <source>OCR engine:</source>
        <translation>OCR 引擎：</translation>
    </message>
    <message>
        <source>Preferred language:</source>
        <translation>首选语言：</translation>
    </message>
    <message>
        <source>* Requires Windows 10 version 1903 or higher</source>
        <translation>* 需要 Windows 10 版本 1903 或更高版本</translation>
    </message>
    <message>
        <source>* Requires macOS 12  (Monterey) or later</source>
        <translation>* 需要 macOS 12 (Monterey) 或更高版本</translation>
    </message>
    <message>
        <source>API:</source>
        <translation>API：</translation>
    </message>
    <message>
        <source>API key:</source>
        <translation>API Key：</translation>
    </message>
    <message>
        <source>Secret key:</source>
        <translation>Secret Key：</translation>
    </message>
    <message>
        <source>Secret id:</source>
        <translation>Secret ID：</translation>
    </message>
    <message>
        <source>Engine:</source>
        <translation>引擎：</translation>
    </message>
    <message>
        <source>Executable:</source>
        <translation>可执行文件：</translation>
    </message>
    <message>
        <source>Options:</source>
        <translation>选项：</translation>
    </message>
    <message>
        <source>* Requires installation of &lt;a href=&quot;https://tesseract-ocr.github.io&quot;&gt;Tesseract-OCR&lt;/a&gt;</source>
        <translation>* 需要安装 &lt;a href=&quot;https://tesseract-ocr.github.io&quot;&gt;Tesseract-OCR&lt;/a&gt;</translation>
    </message>
    <message>
        <source>Control</source>
        <translation>控制</translation>
    </message>
    <message>
        <source>Global Hotkeys</source>
        <translation>全局快捷键</translation>
    </message>
    <message>
        <source>Add custom hotkey</source>
        <translation>添加自定义快捷键</translation>
    </message>
    <message>
        <source>Add new command</source>
        <translation>添加新命令</translation>
    </message>
    <message>
        <source>Super Snip</source>
        <translation>超级截图</translation>
    </message>
    <message>
        <source>In-App Shortcuts</source>
        <translation>应用内快捷键</translation>
    </message>
    <message>
        <source>Key Bindings</source>
        <translation>快捷键一览</translation>
    </message>
    <message>
        <source>Mouse</source>
        <translation>鼠标</translation>
    </message>
    <message>
        <source>Image Operations</source>
        <translation>贴图操作</translation>
    </message>
    <message>
        <source>Zoom:</source>
        <translation>缩放：</translation>
    </message>
    <message>
        <source>or</source>
        <translation>或</translation>
    </message>
    <message>
        <source>Adjust opacity:</source>
        <translation>调整不透明度：</translation>
    </message>
    <message>
        <source>Close image:</source>
        <translation>关闭贴图：</translation>
    </message>
    <message>
        <source>Reset image:</source>
        <translation>重置贴图：</translation>
    </message>
    <message>
        <source>Fast thumbnail:</source>
        <translation>快速缩略图：</translation>
    </message>
    <message>
        <source>Copy text:</source>
        <translation>复制文字：</translation>
    </message>
    <message>
        <source>Selection thumbnail:</source>
        <translation>选区缩略图：</translation>
    </message>
    <message>
        <source>* If conflicted, the upper operation will be matched</source>
        <translation>* 如有冲突，以靠上的操作为准</translation>
    </message>
    <message>
        <source>Tray Icon</source>
        <translation>托盘图标</translation>
    </message>
    <message>
        <source>Left click:</source>
        <translation>左键单击：</translation>
    </message>
    <message>
        <source>Presets</source>
        <translation>预设</translation>
    </message>
    <message>
        <source>Middle click:</source>
        <translation>中键单击：</translation>
    </message>
    <message>
        <source>Right click:</source>
        <translation>右键单击：</translation>
    </message>
    <message>
        <source>Hot Corner</source>
        <translation>热区</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>启用</translation>
    </message>
    <message>
        <source>Corner size:</source>
        <translation>热区大小：</translation>
    </message>
    <message>
        <source>Trigger delay:</source>
        <translation>触发延迟：</translation>
    </message>
    <message>
        <source>ms</source>
        <translation>毫秒</translation>
    </message>
    <message>
        <source>Check interval:</source>
        <translation>检查间隔：</translation>
    </message>
    <message>
        <source>Ignored list:</source>
        <translation>忽略列表：</translation>
    </message>
    <message>
        <source>Enter executable names/paths separated by commas (e.g. a.exe, games/*)</source>
        <translation>输入可执行文件的名称或路径，以逗号分隔（例如 a.exe, games/*）</translation>
    </message>
    <message>
        <source>Function</source>
        <translation>功能</translation>
    </message>
    <message>
        <source>Top left:</source>
        <translation>左上：</translation>
    </message>
    <message>
        <source>Top right:</source>
        <translation>右上：</translation>
    </message>
    <message>
        <source>Bottom left:</source>
        <translation>左下：</translation>
    </message>
    <message>
        <source>Bottom right:</source>
        <translation>右下：</translation>
    </message>
    <message>
        <source>Update</source>
        <translation>更新</translation>
    </message>
    <message>
        <source>Be the first to test new features of Corvella!</source>
        <translation>抢先体验 Corvella 的新功能！</translation>
    </message>
    <message>
        <source>Include beta builds</source>
        <translation>包含测试版</translation>
    </message>
    <message>
        <source>Beta versions may contain more bugs.
Please report to the developer if you find any.</source>
        <translation>测试版可能存在更多问题。
如有发现，请反馈给开发者。</translation>
    </message>
    <message>
        <source>Check for updates on startup</source>
        <translation>启动时检查更新</translation>
    </message>
    <message>
        <source>Delay:</source>
        <translation>延迟：</translation>
    </message>
    <message>
        <source>s</source>
        <translation>秒</translation>
    </message>
    <message>
        <source>Every</source>
        <translation>每隔</translation>
    </message>
    <message>
        <source>h</source>
        <translation>小时</translation>
    </message>
    <message>
        <source>Proxy</source>
        <translation>代理</translation>
    </message>
    <message>
        <source>Proxy type:</source>
        <translation>代理类型：</translation>
    </message>
    <message>
        <source>Server:</source>
        <translation>服务器：</translation>
    </message>
    <message>
        <source>Proxy server requires password</source>
        <translation>代理服务器需要密码</translation>
    </message>
    <message>
        <source>Username:</source>
        <translation>用户名：</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>密码：</translation>
    </message>
    <message>
        <source>Check for updates</source>
        <translation>检查更新</translation>
    </message>
    <message>
        <source>About</source>
        <translation>关于</translation>
    </message>
    <message>
        <source>Version</source>
        <translation>版本</translation>
    </message>
    <message>
        <source>Open source software used in Corvella</source>
        <translation>Corvella 使用的开源软件</translation>
    </message>
    <message>
        <source>Licenses</source>
        <translation>许可证</translation>
    </message>
    <message>
        <source>Rate</source>
        <translation>评分</translation>
    </message>
    <message>
        <source>Contact:</source>
        <translation>联系方式：</translation>
    </message>
</context>
<context>
    <name>outputoptionswidget</name>
    <message>
        <source>Output Options:</source>
        <translation>输出选项：</translation>
    </message>
    <message>
        <source>Shadow:</source>
        <translation>阴影：</translation>
    </message>
    <message>
        <source>Border:</source>
        <translation>边框：</translation>
    </message>
</context>
<context>
    <name>paintbar0</name>
    <message>
        <source>Undo (Ctrl+Z)</source>
        <translation>撤销 (Ctrl+Z)</translation>
    </message>
    <message>
        <source>Quit snipping (Esc)</source>
        <translation>退出截图 (Esc)</translation>
    </message>
    <message>
        <source>Share</source>
        <translation>分享</translation>
    </message>
    <message>
        <source>Pin to screen (Ctrl+T)</source>
        <translation>贴到屏幕 (Ctrl+T)</translation>
    </message>
    <message>
        <source>Save to file (Ctrl+S)</source>
        <translation>保存为文件 (Ctrl+S)</translation>
    </message>
    <message>
        <source>Copy to clipboard (Ctrl+C)</source>
        <translation>复制到剪贴板 (Ctrl+C)</translation>
    </message>
    <message>
        <source>Finish edit (Esc)</source>
        <translation>完成编辑 (Esc)</translation>
    </message>
</context>
<context>
    <name>paintbar1</name>
    <message>
        <source>Filled ellipse</source>
        <translation>填充椭圆</translation>
    </message>
    <message>
        <source>Fill with stroke</source>
        <translation>描边并填充</translation>
    </message>
    <message>
        <source>Font family</source>
        <translation>字体</translation>
    </message>
    <message>
        <source>Font scale</source>
        <translation>文字大小</translation>
    </message>
    <message>
        <source>Line start</source>
        <translation>线条起点</translation>
    </message>
    <message>
        <source>Pen style</source>
        <translation>画笔样式</translation>
    </message>
    <message>
        <source>Line end</source>
        <translation>线条终点</translation>
    </message>
</context>
<context>
    <name>textinputdialog</name>
    <message>
        <source>OK</source>
        <translation>确定</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>取消</translation>
    </message>
</context>
<context>
    <name>tipsdialog</name>
    <message>
        <source>Tips:</source>
        <translation>提示：</translation>
    </message>
</context>
<context>
    <name>updatedialog</name>
    <message>
        <source>Your version:</source>
        <translation>当前版本：</translation>
    </message>
    <message>
        <source>Last check:</source>
        <translation>上次检查：</translation>
    </message>
    <message>
        <source>Latest version:</source>
        <translation>最新版本：</translation>
    </message>
    <message>
        <source>Loading release notes...</source>
        <translation>正在加载发行说明...</translation>
    </message>
    <message>
        <source>Download and install updates</source>
        <translation>下载并安装更新</translation>
    </message>
</context>
<context>
    <name>zoominputdialog</name>
    <message>
        <source>Zoom Image</source>
        <translation>缩放贴图</translation>
    </message>
    <message>
        <source>Zoom:</source>
        <translation>缩放：</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>大小：</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>确定</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>取消</translation>
    </message>
</context>
</TS>
