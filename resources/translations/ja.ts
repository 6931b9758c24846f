<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="ja_JP" sourcelanguage="en">
<context>
    <name>AreaControls</name>
    <message>
        <source>Size of the area (click to change)</source>
        <translation>範囲のサイズ (クリックして変更)</translation>
    </message>
    <message>
        <source>Unit of the size</source>
        <translation>サイズの単位</translation>
    </message>
    <message>
        <source>Refresh screenshot</source>
        <translation>スクリーンショットを更新</translation>
    </message>
    <message>
        <source>Hold to see the live screen</source>
        <translation>長押しで現在の画面を表示</translation>
    </message>
    <message>
        <source>Lock aspect ratio (on)</source>
        <translation>縦横比を固定 (オン)</translation>
    </message>
    <message>
        <source>Lock aspect ratio (off)</source>
        <translation>縦横比を固定 (オフ)</translation>
    </message>
</context>
<context>
    <name>BarcodeButton</name>
    <message>
        <source>Click to copy the text</source>
        <translation>クリックしてテキストをコピー</translation>
    </message>
    <message>
        <source>Click to open the address</source>
        <translation>クリックして URL を開く</translation>
    </message>
    <message>
        <source>Ctrl+click to open the address</source>
        <translation>Ctrl+クリックで URL を開く</translation>
    </message>
</context>
<context>
    <name>ColorBoard</name>
    <message>
        <source>Edit Color</source>
        <translation>色の編集</translation>
    </message>
</context>
<context>
    <name>ColorPicker</name>
    <message>
        <source>%1: next format</source>
        <translation>%1: 次の形式</translation>
    </message>
    <message>
        <source>%1: RGB/HEX</source>
        <translation>%1: RGB/HEX</translation>
    </message>
    <message>
        <source>%1: copy the color</source>
        <translation>%1: 色をコピー</translation>
    </message>
</context>
<context>
    <name>CommandDialog</name>
    <message>
        <source>Commands explained</source>
        <translation>コマンドの説明</translation>
    </message>
    <message>
        <source>All commands</source>
        <translation>すべてのコマンド</translation>
    </message>
    <message>
        <source>Add an option</source>
        <translation>オプションを追加</translation>
    </message>
    <message>
        <source>No name</source>
        <translation>名前がありません</translation>
    </message>
    <message>
        <source>Give the command a name first.</source>
        <translation>先にコマンドの名前を入力してください。</translation>
    </message>
    <message>
        <source>No command</source>
        <translation>コマンドがありません</translation>
    </message>
    <message>
        <source>Enter a command, or choose one of the presets.</source>
        <translation>コマンドを入力するか、プリセットを選択してください。</translation>
    </message>
    <message>
        <source>Remove command</source>
        <translation>コマンドの削除</translation>
    </message>
    <message>
        <source>Remove &quot;%1&quot; and its key?</source>
        <translation>「%1」とそのショートカットを削除しますか？</translation>
    </message>
    <message>
        <source>Edit command: %1</source>
        <translation>コマンドの編集: %1</translation>
    </message>
</context>
<context>
    <name>CommandPresets</name>
    <message>
        <source>Tool</source>
        <translation>ツール</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>コピー</translation>
    </message>
    <message>
        <source>Pin</source>
        <translation>ピン留め</translation>
    </message>
    <message>
        <source>Quick save</source>
        <translation>クイック保存</translation>
    </message>
    <message>
        <source>Rectangle</source>
        <translation>長方形</translation>
    </message>
    <message>
        <source>Ellipse</source>
        <translation>楕円</translation>
    </message>
    <message>
        <source>Line</source>
        <translation>直線</translation>
    </message>
    <message>
        <source>Arrow</source>
        <translation>矢印</translation>
    </message>
    <message>
        <source>Pencil</source>
        <translation>鉛筆</translation>
    </message>
    <message>
        <source>Highlighter</source>
        <translation>蛍光ペン</translation>
    </message>
    <message>
        <source>Mosaic</source>
        <translation>モザイク</translation>
    </message>
    <message>
        <source>Blur</source>
        <translation>ぼかし</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>テキスト</translation>
    </message>
    <message>
        <source>Number</source>
        <translation>番号</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>拡大鏡</translation>
    </message>
    <message>
        <source>Eraser</source>
        <translation>消しゴム</translation>
    </message>
    <message>
        <source>Do nothing</source>
        <translation>何もしない</translation>
    </message>
    <message>
        <source>%1: %2</source>
        <translation>%1: %2</translation>
    </message>
    <message>
        <source>%1: %2/%3</source>
        <translation>%1: %2/%3</translation>
    </message>
</context>
<context>
    <name>Corvella</name>
    <message>
        <source>Invalid command</source>
        <translation>無効なコマンド</translation>
    </message>
    <message>
        <source>The command can&apos;t be understood. See the help about commands.</source>
        <translation>コマンドを解釈できません。コマンドのヘルプを参照してください。</translation>
    </message>
    <message>
        <source>Its output names something that is neither a target nor an image file.</source>
        <translation>出力の指定が、出力先でも画像ファイルでもありません。</translation>
    </message>
    <message>
        <source>The program is already running and its tray icon is hidden. The command &quot;corvella open-preferences&quot; brings it back.</source>
        <translation>すでに起動していますが、トレイアイコンが非表示になっています。コマンド「corvella open-preferences」で再表示できます。</translation>
    </message>
    <message>
        <source>The program is already running. You find it in the system tray.</source>
        <translation>すでに起動しています。システムトレイを確認してください。</translation>
    </message>
    <message>
        <source>Pinned images: %1</source>
        <translation>ピン留め画像: %1</translation>
    </message>
    <message>
        <source>Pinned images: %1, %2 of them shown</source>
        <translation>ピン留め画像: %1 (表示中: %2)</translation>
    </message>
    <message>
        <source>Group: %1</source>
        <translation>グループ: %1</translation>
    </message>
    <message>
        <source>Corvella %1</source>
        <translation>Corvella %1</translation>
    </message>
    <message>
        <source>Snip: %1</source>
        <translation>キャプチャ: %1</translation>
    </message>
    <message>
        <source>Paste: %1</source>
        <translation>貼り付け: %1</translation>
    </message>
    <message>
        <source>Hotkeys are disabled</source>
        <translation>ショートカットは無効です</translation>
    </message>
    <message>
        <source>You have the latest version.</source>
        <translation>最新バージョンです。</translation>
    </message>
    <message>
        <source>Version %1 is available.</source>
        <translation>バージョン %1 が利用できます。</translation>
    </message>
    <message>
        <source>Press %1 or click the tray icon to take a screenshot.</source>
        <translation>%1 を押すか、トレイアイコンをクリックすると、スクリーンショットを撮れます。</translation>
    </message>
    <message>
        <source>Click the tray icon to take a screenshot, or let a key of your desktop run this command: corvella snip</source>
        <translation>トレイアイコンをクリックすると、スクリーンショットを撮れます。デスクトップ環境のショートカットに次のコマンドを割り当てることもできます: corvella snip</translation>
    </message>
    <message>
        <source>Click the tray icon to take a screenshot.</source>
        <translation>トレイアイコンをクリックすると、スクリーンショットを撮れます。</translation>
    </message>
    <message>
        <source>Corvella is running</source>
        <translation>Corvella は起動しています</translation>
    </message>
    <message>
        <source>Corvella has been updated to %1.</source>
        <translation>Corvella を %1 に更新しました。</translation>
    </message>
    <message>
        <source>Click here to see what is new.</source>
        <translation>クリックして新機能を確認できます。</translation>
    </message>
    <message>
        <source>Hotkey:</source>
        <translation>ショートカット:</translation>
    </message>
    <message>
        <source>Some hotkeys couldn&apos;t be registered</source>
        <translation>一部のショートカットを登録できませんでした</translation>
    </message>
    <message>
        <source>%1 already exists.
Do you want to replace it?</source>
        <translation>%1 はすでに存在します。
置き換えますか？</translation>
    </message>
    <message>
        <source>Save Image</source>
        <translation>画像の保存</translation>
    </message>
    <message>
        <source>Don&apos;t ask again</source>
        <translation>次回から確認しない</translation>
    </message>
    <message>
        <source>Image not printed</source>
        <translation>画像を印刷できませんでした</translation>
    </message>
    <message>
        <source>The printer didn&apos;t take the image.</source>
        <translation>プリンターが画像を受け付けませんでした。</translation>
    </message>
    <message>
        <source>Saved to:</source>
        <translation>保存先:</translation>
    </message>
    <message>
        <source>Image saved</source>
        <translation>画像を保存しました</translation>
    </message>
    <message>
        <source>Can&apos;t write the file:</source>
        <translation>ファイルに書き込めません:</translation>
    </message>
    <message>
        <source>Images not saved yet</source>
        <translation>画像はまだ保存されていません</translation>
    </message>
    <message>
        <source>This folder doesn&apos;t answer:</source>
        <translation>このフォルダーが応答しません:</translation>
    </message>
    <message>
        <source>Image not saved</source>
        <translation>画像を保存できませんでした</translation>
    </message>
    <message>
        <source>No image in this file</source>
        <translation>このファイルに画像がありません</translation>
    </message>
    <message>
        <source>Image group not changed</source>
        <translation>画像グループを切り替えられませんでした</translation>
    </message>
    <message>
        <source>There is no group &quot;%1&quot;.</source>
        <translation>グループ「%1」はありません。</translation>
    </message>
    <message>
        <source>File not found</source>
        <translation>ファイルが見つかりません</translation>
    </message>
    <message>
        <source>Command not started</source>
        <translation>コマンドを開始できませんでした</translation>
    </message>
    <message>
        <source>There is no program &quot;%1&quot;.</source>
        <translation>プログラム「%1」はありません。</translation>
    </message>
    <message>
        <source>Another Corvella is using those in %1. What you pin now comes back later as a group of its own.</source>
        <translation>%1 の画像は別の Corvella が使用中です。これからピン留めする画像は、後で独立したグループとして戻ります。</translation>
    </message>
    <message>
        <source>The folder %1 is missing. Its images come back with it at a later start, and what you pin now as a group of its own.</source>
        <translation>フォルダー %1 が見つかりません。このフォルダーの画像は、次回以降の起動時にフォルダーが見つかれば元に戻ります。これからピン留めする画像は、そのとき独立したグループとして加わります。</translation>
    </message>
    <message>
        <source>Pinned images aren&apos;t available</source>
        <translation>ピン留め画像を利用できません</translation>
    </message>
    <message>
        <source>Image groups not restored</source>
        <translation>画像グループを復元できませんでした</translation>
    </message>
    <message>
        <source>The names of the image groups couldn&apos;t be read. What is left of them is kept in %1.</source>
        <translation>画像グループの名前を読み込めませんでした。残ったデータは %1 に保管されています。</translation>
    </message>
    <message>
        <source>The program is already running.</source>
        <translation>すでに起動しています。</translation>
    </message>
    <message>
        <source>Let a key of your desktop run this command to take a screenshot: corvella snip</source>
        <translation>デスクトップ環境のショートカットに次のコマンドを割り当てると、スクリーンショットを撮れます: corvella snip</translation>
    </message>
    <message>
        <source>Press %1 to take a screenshot.</source>
        <translation>%1 を押すと、スクリーンショットを撮れます。</translation>
    </message>
    <message>
        <source>This command opens the menu: corvella show-tray-menu</source>
        <translation>次のコマンドでメニューが開きます: corvella show-tray-menu</translation>
    </message>
    <message>
        <source>Not finished</source>
        <translation>未完了</translation>
    </message>
    <message>
        <source>The program ends before this is done:</source>
        <translation>次の処理が終わる前にプログラムを終了します:</translation>
    </message>
    <message>
        <source>No image groups</source>
        <translation>画像グループはありません</translation>
    </message>
    <message>
        <source>They need &quot;Auto backup&quot; in the preferences.</source>
        <translation>設定の「自動バックアップ」が必要です。</translation>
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
        <translation>プリセットに追加</translation>
    </message>
    <message>
        <source>Edit presets...</source>
        <translation>プリセットを編集...</translation>
    </message>
</context>
<context>
    <name>DesktopNotices</name>
    <message>
        <source>Click here</source>
        <translation>ここをクリック</translation>
    </message>
</context>
<context>
    <name>GlobalShortcutContainer</name>
    <message>
        <source>Snip</source>
        <translation>キャプチャ</translation>
    </message>
    <message>
        <source>Snip the whole desktop</source>
        <translation>デスクトップ全体をキャプチャ</translation>
    </message>
    <message>
        <source>Snip the last area</source>
        <translation>前回の範囲をキャプチャ</translation>
    </message>
    <message>
        <source>Snip the active window</source>
        <translation>アクティブウィンドウをキャプチャ</translation>
    </message>
    <message>
        <source>Snip the active screen</source>
        <translation>アクティブな画面をキャプチャ</translation>
    </message>
    <message>
        <source>Custom snip</source>
        <translation>カスタムキャプチャ</translation>
    </message>
    <message>
        <source>Snip in 3 seconds</source>
        <translation>3 秒後にキャプチャ</translation>
    </message>
    <message>
        <source>Snip and copy</source>
        <translation>キャプチャしてコピー</translation>
    </message>
    <message>
        <source>Snip and save</source>
        <translation>キャプチャして保存</translation>
    </message>
    <message>
        <source>Snip and recognize text</source>
        <translation>キャプチャして文字認識</translation>
    </message>
    <message>
        <source>Pick a color</source>
        <translation>色を取得</translation>
    </message>
    <message>
        <source>Scan barcodes</source>
        <translation>バーコードを読み取る</translation>
    </message>
    <message>
        <source>Whiteboard</source>
        <translation>ホワイトボード</translation>
    </message>
    <message>
        <source>Transparent whiteboard</source>
        <translation>透明ホワイトボード</translation>
    </message>
    <message>
        <source>Paste</source>
        <translation>貼り付け</translation>
    </message>
    <message>
        <source>Convert the clipboard to an image</source>
        <translation>クリップボードの内容を画像に変換</translation>
    </message>
    <message>
        <source>Convert the clipboard to plain text</source>
        <translation>クリップボードの内容をプレーンテキストに変換</translation>
    </message>
    <message>
        <source>Hide/show all images</source>
        <translation>すべての画像の表示/非表示</translation>
    </message>
    <message>
        <source>Toggle mouse click-through</source>
        <translation>クリック透過の切り替え</translation>
    </message>
    <message>
        <source>Cancel mouse click-through</source>
        <translation>クリック透過を解除</translation>
    </message>
    <message>
        <source>Switch to another image group</source>
        <translation>別の画像グループに切り替え</translation>
    </message>
    <message>
        <source>Switch to the next image group</source>
        <translation>次の画像グループに切り替え</translation>
    </message>
    <message>
        <source>Create an image group</source>
        <translation>画像グループを作成</translation>
    </message>
    <message>
        <source>Image group manager</source>
        <translation>画像グループの管理</translation>
    </message>
    <message>
        <source>Disable/enable hotkeys</source>
        <translation>ショートカットの無効化/有効化</translation>
    </message>
    <message>
        <source>Disable/enable hot corners</source>
        <translation>ホットコーナーの無効化/有効化</translation>
    </message>
    <message>
        <source>Preferences</source>
        <translation>設定</translation>
    </message>
    <message>
        <source>Show the tray menu</source>
        <translation>トレイメニューを表示</translation>
    </message>
    <message>
        <source>Lets mouse clicks pass through the image under the pointer, or takes them again when none is there.</source>
        <translation>ポインターの下にある画像がクリックを透過するようにします。画像がない場所では、すべての画像のクリック透過を解除します。</translation>
    </message>
    <message>
        <source>Quick save and copy</source>
        <translation>クイック保存してコピー</translation>
    </message>
</context>
<context>
    <name>GroupManagerDialog</name>
    <message>
        <source>Remove image groups</source>
        <translation>画像グループの削除</translation>
    </message>
    <message>
        <source>Do you want to remove the selected groups with all their images (%1)?</source>
        <translation>選択したグループと、その中のすべての画像 (%1 枚) を削除しますか？</translation>
    </message>
</context>
<context>
    <name>HelpDialog</name>
    <message>
        <source>Help</source>
        <translation>ヘルプ</translation>
    </message>
    <message>
        <source>Pages:</source>
        <translation>ページ:</translation>
    </message>
    <message>
        <source>Getting Started</source>
        <translation>はじめに</translation>
    </message>
    <message>
        <source>Key Bindings</source>
        <translation>キー操作一覧</translation>
    </message>
    <message>
        <source>Command Line Options</source>
        <translation>コマンドラインオプション</translation>
    </message>
    <message>
        <source>Advanced Configs</source>
        <translation>高度な設定</translation>
    </message>
    <message>
        <source>FAQ</source>
        <translation>よくある質問</translation>
    </message>
    <message>
        <source>Troubleshooting</source>
        <translation>トラブルシューティング</translation>
    </message>
    <message>
        <source>Changelog</source>
        <translation>変更履歴</translation>
    </message>
    <message>
        <source>Visit online</source>
        <translation>オンラインで見る</translation>
    </message>
</context>
<context>
    <name>HotkeyRow</name>
    <message>
        <source>Edit command</source>
        <translation>コマンドの編集</translation>
    </message>
    <message>
        <source>%1:</source>
        <translation>%1:</translation>
    </message>
</context>
<context>
    <name>ImageGroups</name>
    <message>
        <source>Untitled group</source>
        <translation>無題のグループ</translation>
    </message>
    <message>
        <source>The group title should not be empty.</source>
        <translation>グループ名を入力してください。</translation>
    </message>
    <message>
        <source>Rename group</source>
        <translation>グループ名の変更</translation>
    </message>
    <message>
        <source>New title of the group &quot;%1&quot;:</source>
        <translation>グループ「%1」の新しい名前:</translation>
    </message>
    <message>
        <source>Remove image group</source>
        <translation>画像グループの削除</translation>
    </message>
    <message>
        <source>Do you want to remove the group &quot;%1&quot; with all its images?</source>
        <translation>グループ「%1」とその中のすべての画像を削除しますか？</translation>
    </message>
    <message>
        <source>Images not moved</source>
        <translation>画像を移動できませんでした</translation>
    </message>
    <message>
        <source>They couldn&apos;t be saved in the other group and stay where they are.</source>
        <translation>移動先のグループに保存できなかったため、画像は元の場所に残ります。</translation>
    </message>
    <message>
        <source>Image group not changed</source>
        <translation>画像グループを切り替えられませんでした</translation>
    </message>
    <message>
        <source>The images of this group can&apos;t be saved at the moment. They stay on the screen.</source>
        <translation>このグループの画像は現在保存できません。画面に表示したままにします。</translation>
    </message>
    <message>
        <source>Pinned images not restored</source>
        <translation>ピン留め画像を復元できませんでした</translation>
    </message>
    <message>
        <source>Some pinned images couldn&apos;t be read. What is left of them is kept in %1.</source>
        <translation>一部のピン留め画像を読み込めませんでした。残ったデータは %1 に保管されています。</translation>
    </message>
    <message>
        <source>Image group not created</source>
        <translation>画像グループを作成できませんでした</translation>
    </message>
    <message>
        <source>Its folder couldn&apos;t be written to %1.</source>
        <translation>%1 にフォルダーを作成できませんでした。</translation>
    </message>
    <message>
        <source>Image group not removed</source>
        <translation>画像グループを削除できませんでした</translation>
    </message>
    <message>
        <source>The disk with its images doesn&apos;t answer.</source>
        <translation>画像のあるディスクが応答しません。</translation>
    </message>
</context>
<context>
    <name>KeybindingModel</name>
    <message>
        <source>Left drag</source>
        <translation>左ドラッグ</translation>
    </message>
    <message>
        <source>Mouse wheel</source>
        <translation>マウスホイール</translation>
    </message>
    <message>
        <source>Choose an area</source>
        <translation>範囲の選択</translation>
    </message>
    <message>
        <source>Choose it from its center</source>
        <translation>中心から選択</translation>
    </message>
    <message>
        <source>Choose a square</source>
        <translation>正方形で選択</translation>
    </message>
    <message>
        <source>Detect windows or their elements</source>
        <translation>ウィンドウまたはその中の要素を検出</translation>
    </message>
    <message>
        <source>Move the pointer by one pixel</source>
        <translation>ポインターを 1 ピクセル移動</translation>
    </message>
    <message>
        <source>Choose the screen, then all screens</source>
        <translation>現在の画面を選択、もう一度押すとすべての画面を選択</translation>
    </message>
    <message>
        <source>Choose the area of the last snip</source>
        <translation>前回のキャプチャ範囲を選択</translation>
    </message>
    <message>
        <source>With Shift: back to a newer one</source>
        <translation>Shift を押しながら: 新しい範囲に戻る</translation>
    </message>
    <message>
        <source>Show an older or newer snip</source>
        <translation>前/次のキャプチャを表示</translation>
    </message>
    <message>
        <source>Show the color in another format</source>
        <translation>色の形式を切り替え</translation>
    </message>
    <message>
        <source>Copy the color under the pointer</source>
        <translation>ポインター位置の色をコピー</translation>
    </message>
    <message>
        <source>Show or hide guide lines</source>
        <translation>補助線の表示/非表示</translation>
    </message>
    <message>
        <source>Quit snipping</source>
        <translation>キャプチャを終了</translation>
    </message>
    <message>
        <source>Change the area</source>
        <translation>範囲の調整</translation>
    </message>
    <message>
        <source>Move it by one pixel</source>
        <translation>1 ピクセル移動</translation>
    </message>
    <message>
        <source>Enlarge it by one pixel</source>
        <translation>1 ピクセル拡大</translation>
    </message>
    <message>
        <source>Shrink it by one pixel</source>
        <translation>1 ピクセル縮小</translation>
    </message>
    <message>
        <source>Round its corners</source>
        <translation>角を丸くする</translation>
    </message>
    <message>
        <source>Annotate</source>
        <translation>注釈</translation>
    </message>
    <message>
        <source>Show or hide the toolbar</source>
        <translation>ツールバーの表示/非表示</translation>
    </message>
    <message>
        <source>Choose a tool</source>
        <translation>ツールを選択</translation>
    </message>
    <message>
        <source>Draw thinner or thicker lines</source>
        <translation>線を細く/太くする</translation>
    </message>
    <message>
        <source>Delete what is selected</source>
        <translation>選択したものを削除</translation>
    </message>
    <message>
        <source>Undo</source>
        <translation>元に戻す</translation>
    </message>
    <message>
        <source>Output</source>
        <translation>出力</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>コピー</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>保存</translation>
    </message>
    <message>
        <source>Quick save</source>
        <translation>クイック保存</translation>
    </message>
    <message>
        <source>Pin to the screen</source>
        <translation>画面にピン留め</translation>
    </message>
    <message>
        <source>Copy the text in the image</source>
        <translation>画像内の文字をコピー</translation>
    </message>
    <message>
        <source>Print</source>
        <translation>印刷</translation>
    </message>
    <message>
        <source>Pinned images</source>
        <translation>ピン留め画像</translation>
    </message>
    <message>
        <source>Zoom</source>
        <translation>ズーム</translation>
    </message>
    <message>
        <source>Change the opacity</source>
        <translation>不透明度を変更</translation>
    </message>
    <message>
        <source>Rotate to the left</source>
        <translation>左に回転</translation>
    </message>
    <message>
        <source>Rotate to the right</source>
        <translation>右に回転</translation>
    </message>
    <message>
        <source>Mirror horizontally</source>
        <translation>左右反転</translation>
    </message>
    <message>
        <source>Mirror vertically</source>
        <translation>上下反転</translation>
    </message>
    <message>
        <source>Grayscale</source>
        <translation>グレースケール</translation>
    </message>
    <message>
        <source>Inverted colors</source>
        <translation>色を反転</translation>
    </message>
    <message>
        <source>Select all images</source>
        <translation>すべての画像を選択</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>閉じる</translation>
    </message>
    <message>
        <source>Destroy</source>
        <translation>破棄</translation>
    </message>
    <message>
        <source>Move the area by one pixel</source>
        <translation>範囲を 1 ピクセル移動</translation>
    </message>
    <message>
        <source>Change the pen width</source>
        <translation>ペンの太さを変更</translation>
    </message>
    <message>
        <source>Choose a smaller or larger element</source>
        <translation>より小さい/大きい要素を選択</translation>
    </message>
    <message>
        <source>Grow or shrink the area</source>
        <translation>範囲を拡大/縮小</translation>
    </message>
    <message>
        <source>Frame the element under the pointer</source>
        <translation>カーソル位置の要素を選択</translation>
    </message>
    <message>
        <source>Select the whole screen</source>
        <translation>画面全体を選択</translation>
    </message>
    <message>
        <source>Earlier or later area</source>
        <translation>前/次の範囲</translation>
    </message>
    <message>
        <source>Show or hide the captured mouse pointer</source>
        <translation>キャプチャしたポインターの表示/非表示</translation>
    </message>
    <message>
        <source>Take the screenshot again</source>
        <translation>スクリーンショットを撮り直す</translation>
    </message>
</context>
<context>
    <name>LicenseDialog</name>
    <message>
        <source>Open source licenses</source>
        <translation>オープンソースライセンス</translation>
    </message>
    <message>
        <source>Open source software used in Corvella:</source>
        <translation>Corvella で使用しているオープンソースソフトウェア:</translation>
    </message>
    <message>
        <source>About Qt</source>
        <translation>Qt について</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
</context>
<context>
    <name>LocalShortcutContainer</name>
    <message>
        <source>The key already runs a command above.</source>
        <translation>このショートカットは上のコマンドで使用されています。</translation>
    </message>
</context>
<context>
    <name>MouseActionEdit</name>
    <message>
        <source>None</source>
        <translation>なし</translation>
    </message>
    <message>
        <source>Left click</source>
        <translation>左クリック</translation>
    </message>
    <message>
        <source>Double click</source>
        <translation>ダブルクリック</translation>
    </message>
    <message>
        <source>Middle click</source>
        <translation>中クリック</translation>
    </message>
    <message>
        <source>Right click</source>
        <translation>右クリック</translation>
    </message>
</context>
<context>
    <name>NamingRulesDialog</name>
    <message>
        <source>the title of the window</source>
        <translation>ウィンドウのタイトル</translation>
    </message>
    <message>
        <source>its first 20 characters</source>
        <translation>タイトルの先頭 20 文字</translation>
    </message>
    <message>
        <source>an environment variable, such as your login name</source>
        <translation>環境変数 (ログイン名など)</translation>
    </message>
    <message>
        <source>a dollar sign</source>
        <translation>ドル記号</translation>
    </message>
    <message>
        <source>a percent sign</source>
        <translation>パーセント記号</translation>
    </message>
    <message>
        <source>day: 1 to 31</source>
        <translation>日: 1 ～ 31</translation>
    </message>
    <message>
        <source>day: 01 to 31</source>
        <translation>日: 01 ～ 31</translation>
    </message>
    <message>
        <source>day of the week: Mon to Sun</source>
        <translation>曜日: Mon ～ Sun</translation>
    </message>
    <message>
        <source>day of the week: Monday to Sunday</source>
        <translation>曜日: Monday ～ Sunday</translation>
    </message>
    <message>
        <source>month: 1 to 12</source>
        <translation>月: 1 ～ 12</translation>
    </message>
    <message>
        <source>month: 01 to 12</source>
        <translation>月: 01 ～ 12</translation>
    </message>
    <message>
        <source>month: Jan to Dec</source>
        <translation>月: Jan ～ Dec</translation>
    </message>
    <message>
        <source>month: January to December</source>
        <translation>月: January ～ December</translation>
    </message>
    <message>
        <source>year: 00 to 99</source>
        <translation>年: 00 ～ 99</translation>
    </message>
    <message>
        <source>year with four digits</source>
        <translation>4 桁の年</translation>
    </message>
    <message>
        <source>hour: 0 to 23</source>
        <translation>時: 0 ～ 23</translation>
    </message>
    <message>
        <source>hour: 00 to 23</source>
        <translation>時: 00 ～ 23</translation>
    </message>
    <message>
        <source>minute: 0 to 59</source>
        <translation>分: 0 ～ 59</translation>
    </message>
    <message>
        <source>minute: 00 to 59</source>
        <translation>分: 00 ～ 59</translation>
    </message>
    <message>
        <source>second: 0 to 59</source>
        <translation>秒: 0 ～ 59</translation>
    </message>
    <message>
        <source>second: 00 to 59</source>
        <translation>秒: 00 ～ 59</translation>
    </message>
    <message>
        <source>thousandth of a second: 0 to 999</source>
        <translation>ミリ秒: 0 ～ 999</translation>
    </message>
    <message>
        <source>thousandth of a second: 000 to 999</source>
        <translation>ミリ秒: 000 ～ 999</translation>
    </message>
    <message>
        <source>time zone</source>
        <translation>タイムゾーン</translation>
    </message>
    <message>
        <source>Naming Rules</source>
        <translation>命名規則</translation>
    </message>
    <message>
        <source>The end of a name says which type of file it is: %1</source>
        <translation>ファイル形式は拡張子で決まります: %1</translation>
    </message>
    <message>
        <source>Examples:</source>
        <translation>例:</translation>
    </message>
    <message>
        <source>Between two %1 stands what is different for each picture:</source>
        <translation>2 つの %1 の間には、画像ごとに変わる内容を指定します:</translation>
    </message>
    <message>
        <source>These signs themselves are written twice:</source>
        <translation>次の記号そのものを使うには、2 回続けて書きます:</translation>
    </message>
    <message>
        <source>Between two %1 stand the parts of the date and the time:</source>
        <translation>2 つの %1 の間には、日付と時刻の要素を指定します:</translation>
    </message>
</context>
<context>
    <name>OcrWorker</name>
    <message>
        <source>The text recognition broke off.</source>
        <translation>文字認識が中断されました。</translation>
    </message>
    <message>
        <source>Text not recognized</source>
        <translation>文字を認識できませんでした</translation>
    </message>
    <message>
        <source>No text was found in the image.</source>
        <translation>画像に文字が見つかりませんでした。</translation>
    </message>
</context>
<context>
    <name>OptionsDialog</name>
    <message>
        <source>Preferences</source>
        <translation>設定</translation>
    </message>
    <message>
        <source>Mouse drag:</source>
        <translation>マウスドラッグ:</translation>
    </message>
    <message>
        <source>* Get the keys from %1</source>
        <translation>* キーの取得先: %1</translation>
    </message>
    <message>
        <source>$yyyy-MM-dd$ stands for the date and %title% for the title of the window.</source>
        <translation>$yyyy-MM-dd$ は日付、%title% はウィンドウのタイトルを表します。</translation>
    </message>
    <message>
        <source>Quick save writes the image here without asking.</source>
        <translation>クイック保存では、確認なしで画像をここに保存します。</translation>
    </message>
    <message>
        <source>Copies the text or the path that the image was made from.</source>
        <translation>画像の元になったテキストまたはパスをコピーします。</translation>
    </message>
    <message>
        <source>Copy 3C76F4 in place of #3C76F4.</source>
        <translation>#3C76F4 ではなく 3C76F4 としてコピーします。</translation>
    </message>
    <message>
        <source>Never show lines from the edges of the area to those of the screen.</source>
        <translation>範囲の端から画面の端まで伸びる線を表示しません。</translation>
    </message>
    <message>
        <source>Show which keys can be pressed.</source>
        <translation>使用できるキーを表示します。</translation>
    </message>
    <message>
        <source>After the oldest area comes the latest again.</source>
        <translation>最も古い範囲の次は、最新の範囲に戻ります。</translation>
    </message>
    <message>
        <source>Also record what was neither saved nor copied.</source>
        <translation>保存もコピーもしなかったものも記録します。</translation>
    </message>
    <message>
        <source>The mouse wheel changes neither the selected window nor the width of pens.</source>
        <translation>マウスホイールで、ウィンドウの選択やペンの太さを変更しないようにします。</translation>
    </message>
    <message>
        <source>Dictionaries press Ctrl + C to read the selected text.</source>
        <translation>辞書ソフトは、選択したテキストを読み取るために Ctrl + C を送信します。</translation>
    </message>
    <message>
        <source>Image windows stay when you switch to another desktop.</source>
        <translation>別のデスクトップに切り替えても、画像ウィンドウを表示したままにします。</translation>
    </message>
    <message>
        <source>The longer side of an image window, in pixels.</source>
        <translation>画像ウィンドウの長辺の長さ (ピクセル単位) です。</translation>
    </message>
    <message>
        <source>How long the pointer must stay in the corner.</source>
        <translation>ポインターがコーナーにとどまる必要のある時間です。</translation>
    </message>
    <message>
        <source>How often the position of the pointer is checked.</source>
        <translation>ポインターの位置を確認する間隔です。</translation>
    </message>
    <message>
        <source>Hours between two checks.</source>
        <translation>更新を確認する間隔 (時間単位) です。</translation>
    </message>
    <message>
        <source>Range: %1</source>
        <translation>範囲: %1</translation>
    </message>
    <message>
        <source>Copyright © %1 %2</source>
        <translation>Copyright © %1 %2</translation>
    </message>
    <message>
        <source>Help</source>
        <translation>ヘルプ</translation>
    </message>
    <message>
        <source>Website</source>
        <translation>Web サイト</translation>
    </message>
    <message>
        <source>Problems and ideas</source>
        <translation>不具合の報告と提案</translation>
    </message>
    <message>
        <source>More</source>
        <translation>その他</translation>
    </message>
    <message>
        <source>Changelog</source>
        <translation>変更履歴</translation>
    </message>
    <message>
        <source>FAQ</source>
        <translation>よくある質問</translation>
    </message>
    <message>
        <source>Contact</source>
        <translation>連絡先</translation>
    </message>
    <message>
        <source>Translators</source>
        <translation>翻訳者</translation>
    </message>
    <message>
        <source>Made with</source>
        <translation>使用ライブラリ</translation>
    </message>
    <message>
        <source>None</source>
        <translation>なし</translation>
    </message>
    <message>
        <source>Mouse wheel</source>
        <translation>マウスホイール</translation>
    </message>
    <message>
        <source>Right button drag</source>
        <translation>右ドラッグ</translation>
    </message>
    <message>
        <source>Note: you are going to switch to another configuration file. The settings in it be applied and all your current settings will be overridden.

Besides, you should not delete the default configuration file after this operation, because it records where to find your new configuration file.

Are you sure you want to switch to another configuration file?</source>
        <translation>注意: 別の設定ファイルに切り替えようとしています。そのファイルの設定が適用され、現在の設定はすべて上書きされます。

また、デフォルトの設定ファイルには新しい設定ファイルの場所が記録されるため、切り替え後も削除しないでください。

別の設定ファイルに切り替えますか？</translation>
    </message>
    <message>
        <source>Another configuration file</source>
        <translation>別の設定ファイル</translation>
    </message>
    <message>
        <source>This isn&apos;t a configuration file. It was left as it is.</source>
        <translation>これは設定ファイルではありません。ファイルは変更していません。</translation>
    </message>
    <message>
        <source>The new place couldn&apos;t be noted in %1. The next start will use the former file again.</source>
        <translation>新しい場所を %1 に記録できませんでした。次回の起動時には元のファイルが使用されます。</translation>
    </message>
    <message>
        <source>Off</source>
        <translation>オフ</translation>
    </message>
    <message>
        <source>Pin</source>
        <translation>ピン留め</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>コピー</translation>
    </message>
    <message>
        <source>Copy and pin</source>
        <translation>コピーしてピン留め</translation>
    </message>
    <message>
        <source>Annotate</source>
        <translation>注釈</translation>
    </message>
    <message>
        <source>The toolbar for snipping</source>
        <translation>キャプチャのツールバー</translation>
    </message>
    <message>
        <source>The toolbars of all images</source>
        <translation>すべての画像のツールバー</translation>
    </message>
    <message>
        <source>The palette is on the clipboard.</source>
        <translation>パレットをクリップボードにコピーしました。</translation>
    </message>
    <message>
        <source>There is no palette on the clipboard.</source>
        <translation>クリップボードにパレットがありません。</translation>
    </message>
    <message>
        <source>The palette is imported.</source>
        <translation>パレットをインポートしました。</translation>
    </message>
    <message>
        <source>Automatic</source>
        <translation>自動</translation>
    </message>
    <message>
        <source>Chinese and English</source>
        <translation>中国語と英語</translation>
    </message>
    <message>
        <source>Chinese</source>
        <translation>中国語</translation>
    </message>
    <message>
        <source>Chinese, rare characters</source>
        <translation>中国語 (希少漢字)</translation>
    </message>
    <message>
        <source>Chinese, simplified</source>
        <translation>中国語 (簡体字)</translation>
    </message>
    <message>
        <source>Chinese, traditional</source>
        <translation>中国語 (繁体字)</translation>
    </message>
    <message>
        <source>English</source>
        <translation>英語</translation>
    </message>
    <message>
        <source>Arabic</source>
        <translation>アラビア語</translation>
    </message>
    <message>
        <source>Bulgarian</source>
        <translation>ブルガリア語</translation>
    </message>
    <message>
        <source>Czech</source>
        <translation>チェコ語</translation>
    </message>
    <message>
        <source>Danish</source>
        <translation>デンマーク語</translation>
    </message>
    <message>
        <source>Dutch</source>
        <translation>オランダ語</translation>
    </message>
    <message>
        <source>Finnish</source>
        <translation>フィンランド語</translation>
    </message>
    <message>
        <source>French</source>
        <translation>フランス語</translation>
    </message>
    <message>
        <source>German</source>
        <translation>ドイツ語</translation>
    </message>
    <message>
        <source>Greek</source>
        <translation>ギリシャ語</translation>
    </message>
    <message>
        <source>Hindi</source>
        <translation>ヒンディー語</translation>
    </message>
    <message>
        <source>Croatian</source>
        <translation>クロアチア語</translation>
    </message>
    <message>
        <source>Hungarian</source>
        <translation>ハンガリー語</translation>
    </message>
    <message>
        <source>Indonesian</source>
        <translation>インドネシア語</translation>
    </message>
    <message>
        <source>Italian</source>
        <translation>イタリア語</translation>
    </message>
    <message>
        <source>Japanese</source>
        <translation>日本語</translation>
    </message>
    <message>
        <source>Korean</source>
        <translation>韓国語</translation>
    </message>
    <message>
        <source>Malay</source>
        <translation>マレー語</translation>
    </message>
    <message>
        <source>Norwegian</source>
        <translation>ノルウェー語</translation>
    </message>
    <message>
        <source>Polish</source>
        <translation>ポーランド語</translation>
    </message>
    <message>
        <source>Portuguese</source>
        <translation>ポルトガル語</translation>
    </message>
    <message>
        <source>Romanian</source>
        <translation>ルーマニア語</translation>
    </message>
    <message>
        <source>Russian</source>
        <translation>ロシア語</translation>
    </message>
    <message>
        <source>Slovenian</source>
        <translation>スロベニア語</translation>
    </message>
    <message>
        <source>Spanish</source>
        <translation>スペイン語</translation>
    </message>
    <message>
        <source>Swedish</source>
        <translation>スウェーデン語</translation>
    </message>
    <message>
        <source>Thai</source>
        <translation>タイ語</translation>
    </message>
    <message>
        <source>Turkish</source>
        <translation>トルコ語</translation>
    </message>
    <message>
        <source>Ukrainian</source>
        <translation>ウクライナ語</translation>
    </message>
    <message>
        <source>Vietnamese</source>
        <translation>ベトナム語</translation>
    </message>
    <message>
        <source>Transparent</source>
        <translation>透明</translation>
    </message>
    <message>
        <source>Transparent, but takes clicks</source>
        <translation>透明 (クリックは受け付ける)</translation>
    </message>
    <message>
        <source>Dark checkerboard</source>
        <translation>暗い市松模様</translation>
    </message>
    <message>
        <source>Light checkerboard</source>
        <translation>明るい市松模様</translation>
    </message>
    <message>
        <source>Custom color</source>
        <translation>カスタムカラー</translation>
    </message>
    <message>
        <source>Close the image</source>
        <translation>画像を閉じる</translation>
    </message>
    <message>
        <source>Destroy the image</source>
        <translation>画像を破棄</translation>
    </message>
    <message>
        <source>Choose the background color</source>
        <translation>背景色の選択</translation>
    </message>
    <message>
        <source>Corvella pins texts as images.</source>
        <translation>Corvella はテキストを画像としてピン留めします。</translation>
    </message>
    <message>
        <source>Rectangle/Ellipse</source>
        <translation>長方形/楕円</translation>
    </message>
    <message>
        <source>Line/Arrow</source>
        <translation>直線/矢印</translation>
    </message>
    <message>
        <source>Pencil</source>
        <translation>鉛筆</translation>
    </message>
    <message>
        <source>Highlighter</source>
        <translation>蛍光ペン</translation>
    </message>
    <message>
        <source>Mosaic/Blur</source>
        <translation>モザイク/ぼかし</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>テキスト</translation>
    </message>
    <message>
        <source>Number</source>
        <translation>番号</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>拡大鏡</translation>
    </message>
    <message>
        <source>Eraser</source>
        <translation>消しゴム</translation>
    </message>
    <message>
        <source>Copy to clipboard</source>
        <translation>クリップボードにコピー</translation>
    </message>
    <message>
        <source>Pin to screen</source>
        <translation>画面にピン留め</translation>
    </message>
    <message>
        <source>Save to file</source>
        <translation>ファイルに保存</translation>
    </message>
    <message>
        <source>Quick save</source>
        <translation>クイック保存</translation>
    </message>
    <message>
        <source>No proxy</source>
        <translation>プロキシなし</translation>
    </message>
    <message>
        <source>System proxy</source>
        <translation>システムのプロキシ</translation>
    </message>
    <message>
        <source>Checking for updates...</source>
        <translation>更新を確認しています...</translation>
    </message>
    <message>
        <source>Check for updates</source>
        <translation>更新を確認</translation>
    </message>
    <message>
        <source>Trace</source>
        <translation>トレース</translation>
    </message>
    <message>
        <source>Debug</source>
        <translation>デバッグ</translation>
    </message>
    <message>
        <source>Info</source>
        <translation>情報</translation>
    </message>
    <message>
        <source>Warnings</source>
        <translation>警告</translation>
    </message>
    <message>
        <source>Errors</source>
        <translation>エラー</translation>
    </message>
    <message>
        <source>Critical errors</source>
        <translation>重大なエラー</translation>
    </message>
    <message>
        <source>There is no log file.</source>
        <translation>ログファイルがありません。</translation>
    </message>
    <message>
        <source>%1:</source>
        <translation>%1:</translation>
    </message>
    <message>
        <source>Standard</source>
        <translation>標準</translation>
    </message>
    <message>
        <source>Standard with positions</source>
        <translation>標準 (位置情報付き)</translation>
    </message>
    <message>
        <source>High accuracy</source>
        <translation>高精度</translation>
    </message>
    <message>
        <source>High accuracy with positions</source>
        <translation>高精度 (位置情報付き)</translation>
    </message>
    <message>
        <source>None</source>
        <comment>color values</comment>
        <translation>なし</translation>
    </message>
</context>
<context>
    <name>PaintBar</name>
    <message>
        <source>Custom Color</source>
        <translation>カスタムカラー</translation>
    </message>
    <message>
        <source>Drag to draw a line, or click from point to point to draw a polyline.
Press Tab to switch between lines and arrows.</source>
        <translation>ドラッグで直線、点を順にクリックすると折れ線を描けます。
Tab キーで直線と矢印を切り替えます。</translation>
    </message>
    <message>
        <source>Click to switch the effect. Turn the wheel to change its strength.</source>
        <translation>クリックで効果を切り替え、ホイールで強さを調整します。</translation>
    </message>
    <message>
        <source>Redo</source>
        <translation>やり直す</translation>
    </message>
    <message>
        <source>Rectangle/Ellipse</source>
        <translation>長方形/楕円</translation>
    </message>
    <message>
        <source>Line/Arrow</source>
        <translation>直線/矢印</translation>
    </message>
    <message>
        <source>Pencil</source>
        <translation>鉛筆</translation>
    </message>
    <message>
        <source>Highlighter</source>
        <translation>蛍光ペン</translation>
    </message>
    <message>
        <source>Mosaic/Blur</source>
        <translation>モザイク/ぼかし</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>テキスト</translation>
    </message>
    <message>
        <source>Number</source>
        <translation>番号</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>拡大鏡</translation>
    </message>
    <message>
        <source>Eraser</source>
        <translation>消しゴム</translation>
    </message>
    <message>
        <source>Recognize text</source>
        <translation>文字認識</translation>
    </message>
    <message>
        <source>Bold</source>
        <translation>太字</translation>
    </message>
    <message>
        <source>Italic</source>
        <translation>斜体</translation>
    </message>
    <message>
        <source>Outline</source>
        <translation>縁取り</translation>
    </message>
    <message>
        <source>Background</source>
        <translation>背景</translation>
    </message>
    <message>
        <source>Magnify without annotations</source>
        <translation>注釈を除いて拡大</translation>
    </message>
    <message>
        <source>Switch between line and arrow</source>
        <translation>直線と矢印を切り替え</translation>
    </message>
    <message>
        <source>Radius:</source>
        <translation>半径:</translation>
    </message>
    <message>
        <source>Opacity:</source>
        <translation>不透明度:</translation>
    </message>
    <message>
        <source>Width:</source>
        <translation>幅:</translation>
    </message>
    <message>
        <source>Outline Color</source>
        <translation>縁取りの色</translation>
    </message>
    <message>
        <source>Background Color</source>
        <translation>背景色</translation>
    </message>
    <message>
        <source>Fill</source>
        <translation>塗りつぶし</translation>
    </message>
    <message>
        <source>Filled rectangle</source>
        <translation>塗りつぶした長方形</translation>
    </message>
    <message>
        <source>Click to switch between mosaic and blur, turn the wheel to change the strength</source>
        <translation>クリックでモザイクとぼかしを切り替え、ホイールで強さを調整</translation>
    </message>
    <message>
        <source>Click to switch between smooth and sharp pixels, turn the wheel to change the zoom</source>
        <translation>クリックで滑らかな表示とくっきりした表示を切り替え、ホイールで拡大率を調整</translation>
    </message>
    <message>
        <source>Turn the wheel over a pen to change its width.</source>
        <translation>ペンの上でホイールを回すと太さを変更できます。</translation>
    </message>
    <message>
        <source>Shadow Color</source>
        <translation>影の色</translation>
    </message>
    <message>
        <source>Border Color</source>
        <translation>枠線の色</translation>
    </message>
</context>
<context>
    <name>PaintView</name>
    <message>
        <source>Image not pinned</source>
        <translation>画像をピン留めできませんでした</translation>
    </message>
    <message>
        <source>Pinned images aren&apos;t available yet.</source>
        <translation>ピン留め画像はまだ利用できません。</translation>
    </message>
</context>
<context>
    <name>Paster</name>
    <message>
        <source>Background color</source>
        <translation>背景色</translation>
    </message>
    <message>
        <source>Destroy images</source>
        <translation>画像の破棄</translation>
    </message>
    <message>
        <source>Close images</source>
        <translation>画像を閉じる</translation>
    </message>
    <message>
        <source>Destroy the %1 selected images? They can&apos;t be brought back.</source>
        <translation>選択した画像 %1 枚を破棄しますか？破棄すると元に戻せません。</translation>
    </message>
    <message>
        <source>Close the %1 selected images?</source>
        <translation>選択した画像 %1 枚を閉じますか？</translation>
    </message>
    <message>
        <source>Ctrl+W closes the image</source>
        <translation>Ctrl+W で画像を閉じます</translation>
    </message>
    <message>
        <source>Clicks go through the image</source>
        <translation>クリックは画像を透過します</translation>
    </message>
    <message>
        <source>The image takes clicks again</source>
        <translation>画像のクリック透過を解除しました</translation>
    </message>
    <message>
        <source>Playing</source>
        <translation>再生中</translation>
    </message>
    <message>
        <source>Paused</source>
        <translation>一時停止中</translation>
    </message>
    <message>
        <source>Speed: %1×</source>
        <translation>速度: %1×</translation>
    </message>
    <message>
        <source>Color of the image</source>
        <translation>画像の色</translation>
    </message>
    <message>
        <source>Images (%1)</source>
        <translation>画像 (%1)</translation>
    </message>
    <message>
        <source>All files (*)</source>
        <translation>すべてのファイル (*)</translation>
    </message>
    <message>
        <source>Replace image</source>
        <translation>画像の置き換え</translation>
    </message>
    <message>
        <source>A double click closes an image. This one stays until the next double click.</source>
        <translation>ダブルクリックすると画像が閉じます。今回は閉じないので、閉じるにはもう一度ダブルクリックしてください。</translation>
    </message>
    <message>
        <source>Zoom: %1 %</source>
        <translation>ズーム: %1%</translation>
    </message>
    <message>
        <source>Opacity: %1 %</source>
        <translation>不透明度: %1%</translation>
    </message>
    <message>
        <source>Speed: %1 %</source>
        <translation>速度: %1%</translation>
    </message>
    <message>
        <source>Put the tool away</source>
        <translation>ツールの選択を解除</translation>
    </message>
    <message>
        <source>Show the whole image</source>
        <translation>画像全体を表示</translation>
    </message>
    <message>
        <source>Turn the thumbnail into an image</source>
        <translation>サムネイルを画像に変換</translation>
    </message>
    <message>
        <source>Pause</source>
        <translation>一時停止</translation>
    </message>
    <message>
        <source>Play</source>
        <translation>再生</translation>
    </message>
    <message>
        <source>Previous frame</source>
        <translation>前のフレーム</translation>
    </message>
    <message>
        <source>Next frame</source>
        <translation>次のフレーム</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>コピー</translation>
    </message>
    <message>
        <source>Copy at 100 %</source>
        <translation>100% でコピー</translation>
    </message>
    <message>
        <source>Save as...</source>
        <translation>名前を付けて保存...</translation>
    </message>
    <message>
        <source>Save at 100 % as...</source>
        <translation>100% で名前を付けて保存...</translation>
    </message>
    <message>
        <source>Export the selected images...</source>
        <translation>選択した画像をエクスポート...</translation>
    </message>
    <message>
        <source>Output options</source>
        <translation>出力オプション</translation>
    </message>
    <message>
        <source>Copy the text on the image</source>
        <translation>画像上のテキストをコピー</translation>
    </message>
    <message>
        <source>Recognize text</source>
        <translation>文字認識</translation>
    </message>
    <message>
        <source>Copy path</source>
        <translation>パスをコピー</translation>
    </message>
    <message>
        <source>Copy text</source>
        <translation>テキストをコピー</translation>
    </message>
    <message>
        <source>Copy HTML</source>
        <translation>HTML をコピー</translation>
    </message>
    <message>
        <source>Change the color...</source>
        <translation>色を変更...</translation>
    </message>
    <message>
        <source>Copy %1: %2</source>
        <translation>%1 をコピー: %2</translation>
    </message>
    <message>
        <source>Annotation toolbar</source>
        <translation>注釈ツールバー</translation>
    </message>
    <message>
        <source>Show annotations</source>
        <translation>注釈を表示</translation>
    </message>
    <message>
        <source>Ignore the text&apos;s format</source>
        <translation>テキストの書式を無視</translation>
    </message>
    <message>
        <source>Shadow</source>
        <translation>影</translation>
    </message>
    <message>
        <source>Always on top</source>
        <translation>常に最前面に表示</translation>
    </message>
    <message>
        <source>Hide all others</source>
        <translation>ほかの画像をすべて隠す</translation>
    </message>
    <message>
        <source>Show the others again</source>
        <translation>ほかの画像を再表示</translation>
    </message>
    <message>
        <source>Select all</source>
        <translation>すべて選択</translation>
    </message>
    <message>
        <source>Zoom</source>
        <translation>ズーム</translation>
    </message>
    <message>
        <source>Other size...</source>
        <translation>その他のサイズ...</translation>
    </message>
    <message>
        <source>Now %1</source>
        <translation>現在 %1</translation>
    </message>
    <message>
        <source>Smooth scaling</source>
        <translation>滑らかに拡大縮小</translation>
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
        <translation>透明 (クリックは受け付ける)</translation>
    </message>
    <message>
        <source>Dark checkerboard</source>
        <translation>暗い市松模様</translation>
    </message>
    <message>
        <source>Light checkerboard</source>
        <translation>明るい市松模様</translation>
    </message>
    <message>
        <source>Custom color...</source>
        <translation>カスタムカラー...</translation>
    </message>
    <message>
        <source>Image</source>
        <translation>画像</translation>
    </message>
    <message>
        <source>Rotate left</source>
        <translation>左に回転</translation>
    </message>
    <message>
        <source>Rotate right</source>
        <translation>右に回転</translation>
    </message>
    <message>
        <source>Mirror horizontally</source>
        <translation>左右反転</translation>
    </message>
    <message>
        <source>Mirror vertically</source>
        <translation>上下反転</translation>
    </message>
    <message>
        <source>Grayscale</source>
        <translation>グレースケール</translation>
    </message>
    <message>
        <source>Inverted colors</source>
        <translation>色を反転</translation>
    </message>
    <message>
        <source>Replace by the clipboard</source>
        <translation>クリップボードの内容で置き換え</translation>
    </message>
    <message>
        <source>Replace by a file...</source>
        <translation>ファイルで置き換え...</translation>
    </message>
    <message>
        <source>Show in folder</source>
        <translation>フォルダーで表示</translation>
    </message>
    <message>
        <source>Move to group</source>
        <translation>グループに移動</translation>
    </message>
    <message>
        <source>New group...</source>
        <translation>新しいグループ...</translation>
    </message>
    <message>
        <source>Desktop</source>
        <translation>デスクトップ</translation>
    </message>
    <message>
        <source>All desktops</source>
        <translation>すべてのデスクトップ</translation>
    </message>
    <message>
        <source>This desktop</source>
        <translation>このデスクトップ</translation>
    </message>
    <message>
        <source>Desktop %1</source>
        <translation>デスクトップ %1</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>閉じる</translation>
    </message>
    <message>
        <source>Destroy</source>
        <translation>破棄</translation>
    </message>
    <message>
        <source>yes</source>
        <translation>はい</translation>
    </message>
    <message>
        <source>no</source>
        <translation>いいえ</translation>
    </message>
    <message>
        <source>Group</source>
        <translation>グループ</translation>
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
        <translation>回転</translation>
    </message>
    <message>
        <source>Mirrored horizontally</source>
        <translation>左右反転</translation>
    </message>
    <message>
        <source>Mirrored vertically</source>
        <translation>上下反転</translation>
    </message>
    <message>
        <source>Inverted</source>
        <translation>色の反転</translation>
    </message>
    <message>
        <source>%1: %2</source>
        <translation>%1: %2</translation>
    </message>
    <message>
        <source>Close the %1 selected images? Of these, %2 can be brought back.</source>
        <translation>選択した画像 %1 枚を閉じますか？元に戻せるのは %2 枚です。</translation>
    </message>
</context>
<context>
    <name>PinStore</name>
    <message>
        <source>Pinned images not saved</source>
        <translation>ピン留め画像を保存できませんでした</translation>
    </message>
    <message>
        <source>The state of the pinned images couldn&apos;t be written to the disk. Saving it is tried again.</source>
        <translation>ピン留め画像の状態をディスクに書き込めませんでした。もう一度保存を試みます。</translation>
    </message>
    <message>
        <source>Saving the pinned images</source>
        <translation>ピン留め画像の保存</translation>
    </message>
</context>
<context>
    <name>PinnedWindows</name>
    <message>
        <source>The file holds no image that can be read, or one that is too large:</source>
        <translation>ファイルに読み込める画像がないか、画像が大きすぎます:</translation>
    </message>
    <message>
        <source>Image not pinned</source>
        <translation>画像をピン留めできませんでした</translation>
    </message>
    <message>
        <source>Pin images</source>
        <translation>画像のピン留め</translation>
    </message>
    <message numerus="yes">
        <source>Do you want to pin %n images?</source>
        <translation>
            <numerusform>画像 %n 枚をピン留めしますか？</numerusform>
        </translation>
    </message>
    <message>
        <source>All images take clicks again</source>
        <translation>すべての画像のクリック透過を解除しました</translation>
    </message>
    <message>
        <source>The disk with the file doesn&apos;t answer:</source>
        <translation>ファイルのあるディスクが応答しません:</translation>
    </message>
</context>
<context>
    <name>PixelUnitButton</name>
    <message>
        <source>Pixels (px)</source>
        <translation>ピクセル (px)</translation>
    </message>
    <message>
        <source>Device-independent pixels (dip)</source>
        <translation>デバイス非依存ピクセル (dip)</translation>
    </message>
</context>
<context>
    <name>PlusMinusButton</name>
    <message>
        <source>Corner radius: scroll the mouse wheel to change it</source>
        <translation>角の半径: マウスホイールで変更</translation>
    </message>
</context>
<context>
    <name>QKeySequenceEdit</name>
    <message>
        <source>Press shortcut</source>
        <translation>キーを押してください</translation>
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
        <translation>Space</translation>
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
        <translation>角丸 (%1)</translation>
    </message>
    <message>
        <source>on</source>
        <translation>オン</translation>
    </message>
    <message>
        <source>off</source>
        <translation>オフ</translation>
    </message>
</context>
<context>
    <name>ScreenGrabber</name>
    <message>
        <source>The desktop refuses screenshots</source>
        <translation>デスクトップがスクリーンショットを拒否しています</translation>
    </message>
    <message>
        <source>It was told so once and doesn&apos;t ask again. Click here to be asked at the next capture.</source>
        <translation>以前に許可しなかったため、確認は表示されません。ここをクリックすると、次回のキャプチャ時にもう一度確認します。</translation>
    </message>
    <message>
        <source>The desktop provides no screenshots</source>
        <translation>デスクトップがスクリーンショットを提供していません</translation>
    </message>
    <message>
        <source>Install its part of xdg-desktop-portal and log in again. sway needs xdg-desktop-portal-wlr, xdg-desktop-portal-gtk and grim.</source>
        <translation>デスクトップ用の xdg-desktop-portal をインストールして、ログインし直してください。sway には xdg-desktop-portal-wlr、xdg-desktop-portal-gtk、grim が必要です。</translation>
    </message>
    <message>
        <source>The desktop didn&apos;t answer.</source>
        <translation>デスクトップが応答しませんでした。</translation>
    </message>
</context>
<context>
    <name>ScreenGrabber_x11</name>
    <message>
        <source>The X server hides the screen from programs that it doesn&apos;t trust. With ssh use -Y, not -X.</source>
        <translation>X サーバーは、信頼していないプログラムには画面を見せません。ssh では -X ではなく -Y を使ってください。</translation>
    </message>
</context>
<context>
    <name>SettingBinder</name>
    <message>
        <source>Choose a folder</source>
        <translation>フォルダーの選択</translation>
    </message>
    <message>
        <source>Choose a file</source>
        <translation>ファイルの選択</translation>
    </message>
    <message>
        <source>Choose a color</source>
        <translation>色の選択</translation>
    </message>
    <message>
        <source>Choose a font</source>
        <translation>フォントの選択</translation>
    </message>
    <message>
        <source>Sound files (*.wav)</source>
        <translation>サウンドファイル (*.wav)</translation>
    </message>
</context>
<context>
    <name>Settings</name>
    <message>
        <source>Settings can&apos;t be saved</source>
        <translation>設定を保存できません</translation>
    </message>
    <message>
        <source>The settings file can&apos;t be written. Changes will be lost when the program ends.</source>
        <translation>設定ファイルに書き込めません。変更内容は終了時に失われます。</translation>
    </message>
    <message>
        <source>The settings file can&apos;t be read. Until it can, the built-in settings apply and changes are lost when the program ends.</source>
        <translation>設定ファイルを読み込めません。読み込めるようになるまで組み込みの設定を使用し、変更内容は終了時に失われます。</translation>
    </message>
</context>
<context>
    <name>ShortcutEdit</name>
    <message>
        <source>The shortcut is switched off at the moment.</source>
        <translation>このショートカットは現在無効になっています。</translation>
    </message>
    <message>
        <source>The shortcut is too simple and would not be registered.</source>
        <translation>このショートカットは単純すぎるため登録されません。</translation>
    </message>
    <message>
        <source>The shortcut is already in use.</source>
        <translation>このショートカットはすでに使用されています。</translation>
    </message>
    <message>
        <source>The shortcut has already been registered by another program.</source>
        <translation>このショートカットはほかのプログラムがすでに登録しています。</translation>
    </message>
    <message>
        <source>The shortcut cannot be recognized.</source>
        <translation>このショートカットを認識できません。</translation>
    </message>
</context>
<context>
    <name>SizePresetsDialog</name>
    <message>
        <source>Edit presets</source>
        <translation>プリセットの編集</translation>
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
        <translation>書式:
• サイズ: 幅 高さ
• 範囲: 左 上 幅 高さ

• 行末に名前を付けられます
• 「---」は区切り線になります

例:
500 500
200 200 100 100
---
1280 720 720p
200 50 20 20 アイコン</translation>
    </message>
</context>
<context>
    <name>SnipOutput</name>
    <message>
        <source>Click here to open the snip again.</source>
        <translation>クリックするとキャプチャを再び開きます。</translation>
    </message>
</context>
<context>
    <name>Snipper</name>
    <message>
        <source>Quit snipping</source>
        <translation>キャプチャの終了</translation>
    </message>
    <message>
        <source>Do you want to quit snipping?</source>
        <translation>キャプチャを終了しますか？</translation>
    </message>
    <message>
        <source>&amp;Don&apos;t ask again</source>
        <translation>次回から確認しない(&amp;D)</translation>
    </message>
    <message>
        <source>Size of the area</source>
        <translation>範囲のサイズ</translation>
    </message>
    <message>
        <source>Error: cannot detect display device. Please restart Corvella.</source>
        <translation>エラー: ディスプレイを検出できません。Corvella を再起動してください。</translation>
    </message>
    <message>
        <source>No snip was taken</source>
        <translation>キャプチャできませんでした</translation>
    </message>
    <message>
        <source>Another capture is open.</source>
        <translation>別のキャプチャが実行中です。</translation>
    </message>
    <message>
        <source>No QR code / barcode detected.</source>
        <translation>QR コード/バーコードが見つかりませんでした。</translation>
    </message>
    <message>
        <source>QR code / barcode scan result</source>
        <translation>QR コード/バーコードの読み取り結果</translation>
    </message>
    <message>
        <source>Press Esc twice quickly to leave the whiteboard.</source>
        <translation>ホワイトボードを終了するには、Esc キーを素早く 2 回押してください。</translation>
    </message>
    <message>
        <source>The last area is on none of the screens.</source>
        <translation>前回の範囲は、どの画面にもありません。</translation>
    </message>
    <message>
        <source>A file dialog is open.</source>
        <translation>ファイルダイアログが開いています。</translation>
    </message>
</context>
<context>
    <name>TesseractOcr</name>
    <message>
        <source>The program tesseract failed.</source>
        <translation>tesseract の実行に失敗しました。</translation>
    </message>
    <message>
        <source>Install the package tesseract-ocr, or choose a web service in the preferences and enter your keys for it.</source>
        <translation>パッケージ tesseract-ocr をインストールするか、設定で Web サービスを選択してキーを入力してください。</translation>
    </message>
</context>
<context>
    <name>TrayMenu</name>
    <message>
        <source>Preferences</source>
        <translation>設定</translation>
    </message>
    <message>
        <source>Help</source>
        <translation>ヘルプ</translation>
    </message>
    <message>
        <source>Restart</source>
        <translation>再起動</translation>
    </message>
    <message>
        <source>Exit</source>
        <translation>終了</translation>
    </message>
    <message>
        <source>Snip</source>
        <translation>キャプチャ</translation>
    </message>
    <message>
        <source>Paste</source>
        <translation>貼り付け</translation>
    </message>
    <message>
        <source>Disable hotkeys</source>
        <translation>ショートカットを無効にする</translation>
    </message>
    <message>
        <source>Move off-screen images back (%1)</source>
        <translation>画面外の画像 %1 枚を戻す</translation>
    </message>
    <message>
        <source>Hide images</source>
        <translation>画像を隠す</translation>
    </message>
    <message>
        <source>Show images</source>
        <translation>画像を表示</translation>
    </message>
    <message>
        <source>Remove empty groups</source>
        <translation>空のグループを削除</translation>
    </message>
    <message>
        <source>New group</source>
        <translation>新しいグループ</translation>
    </message>
    <message>
        <source>Group manager</source>
        <translation>グループの管理</translation>
    </message>
    <message>
        <source>Image groups</source>
        <translation>画像グループ</translation>
    </message>
    <message>
        <source>Rename</source>
        <translation>名前を変更</translation>
    </message>
    <message>
        <source>Remove</source>
        <translation>削除</translation>
    </message>
    <message>
        <source>Open config file</source>
        <translation>設定ファイルを開く</translation>
    </message>
    <message>
        <source>Open log file</source>
        <translation>ログファイルを開く</translation>
    </message>
    <message>
        <source>Flush log</source>
        <translation>ログをディスクに書き出す</translation>
    </message>
    <message>
        <source>Developer</source>
        <translation>開発者</translation>
    </message>
    <message>
        <source>New version available</source>
        <translation>新しいバージョンがあります</translation>
    </message>
    <message>
        <source>Check for updates</source>
        <translation>更新を確認</translation>
    </message>
    <message>
        <source>Checking for updates</source>
        <translation>更新を確認しています</translation>
    </message>
    <message>
        <source>Clear snip history</source>
        <translation>キャプチャ履歴を消去</translation>
    </message>
</context>
<context>
    <name>UpdateChecker</name>
    <message>
        <source>The list of updates is damaged in line %1.</source>
        <translation>更新リストの %1 行目が壊れています。</translation>
    </message>
    <message>
        <source>Can&apos;t unpack the update: %1 (error %2)</source>
        <translation>更新を展開できません: %1 (エラー %2)</translation>
    </message>
    <message>
        <source>The update has been unpacked.</source>
        <translation>更新を展開しました。</translation>
    </message>
    <message>
        <source>Can&apos;t look for updates: %1</source>
        <translation>更新を確認できません: %1</translation>
    </message>
    <message>
        <source>The download failed: %1</source>
        <translation>ダウンロードに失敗しました: %1</translation>
    </message>
    <message>
        <source>Downloading the update...</source>
        <translation>更新をダウンロードしています...</translation>
    </message>
    <message>
        <source>the connection was lost.</source>
        <translation>接続が切断されました。</translation>
    </message>
    <message>
        <source>the server answered with error %1.</source>
        <translation>サーバーからエラー %1 が返されました。</translation>
    </message>
    <message>
        <source>the file isn&apos;t the one that was announced.</source>
        <translation>ファイルが公開情報と一致しません。</translation>
    </message>
    <message>
        <source>it can&apos;t be saved in %1. Is the disk full?</source>
        <translation>%1 に保存できません。ディスクの空き容量を確認してください。</translation>
    </message>
    <message>
        <source>Saved as %1</source>
        <translation>%1 として保存しました</translation>
    </message>
    <message>
        <source>The update has been downloaded and can be installed now.</source>
        <translation>更新をダウンロードしました。インストールできます。</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>閉じる</translation>
    </message>
    <message>
        <source>Show in folder</source>
        <translation>フォルダーで表示</translation>
    </message>
    <message>
        <source>The update couldn&apos;t be downloaded.</source>
        <translation>更新をダウンロードできませんでした。</translation>
    </message>
    <message>
        <source>Please try again later.</source>
        <translation>しばらくしてからもう一度お試しください。</translation>
    </message>
    <message>
        <source>The package has been removed.</source>
        <translation>パッケージを削除しました。</translation>
    </message>
    <message>
        <source>The package can&apos;t be removed.</source>
        <translation>パッケージを削除できません。</translation>
    </message>
</context>
<context>
    <name>UpdaterDialog</name>
    <message>
        <source>Checking...</source>
        <translation>確認しています...</translation>
    </message>
    <message>
        <source>Check again</source>
        <translation>再確認</translation>
    </message>
    <message>
        <source>Hide</source>
        <translation>隠す</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>キャンセル</translation>
    </message>
    <message>
        <source>There are no release notes.</source>
        <translation>リリースノートはありません。</translation>
    </message>
    <message>
        <source>Update</source>
        <translation>更新</translation>
    </message>
    <message>
        <source>Close the window without the update?</source>
        <translation>更新せずにウィンドウを閉じますか？</translation>
    </message>
</context>
<context>
    <name>WebOcrProvider</name>
    <message>
        <source>The web service answered something unknown.</source>
        <translation>Web サービスから不明な応答が返されました。</translation>
    </message>
    <message>
        <source>Enter your keys for the web service in the preferences, or install the package tesseract-ocr and choose it there.</source>
        <translation>設定で Web サービスのキーを入力するか、パッケージ tesseract-ocr をインストールして設定で選択してください。</translation>
    </message>
    <message>
        <source>%1 didn&apos;t answer in time.</source>
        <translation>%1 からの応答がタイムアウトしました。</translation>
    </message>
    <message>
        <source>%1 refused your keys. Check them in the preferences.</source>
        <translation>%1 にキーを拒否されました。設定でキーを確認してください。</translation>
    </message>
    <message>
        <source>%1 answered with the error %2.</source>
        <translation>%1 からエラー %2 が返されました。</translation>
    </message>
    <message>
        <source>%1 can&apos;t be reached: %2</source>
        <translation>%1 に接続できません: %2</translation>
    </message>
    <message>
        <source>The answer of %1 broke off.</source>
        <translation>%1 からの応答が途中で途切れました。</translation>
    </message>
</context>
<context>
    <name>commanddialog</name>
    <message>
        <source>Add command</source>
        <translation>コマンドの追加</translation>
    </message>
    <message>
        <source>Name:</source>
        <translation>名前:</translation>
    </message>
    <message>
        <source>Presets</source>
        <translation>プリセット</translation>
    </message>
    <message>
        <source>Command:</source>
        <translation>コマンド:</translation>
    </message>
    <message>
        <source>Test</source>
        <translation>テスト</translation>
    </message>
    <message>
        <source>Ignored list:</source>
        <translation>除外リスト:</translation>
    </message>
    <message>
        <source>Enter executable names/paths separated by commas (e.g. a.exe, games/*)</source>
        <translation>実行ファイルの名前またはパスをカンマ区切りで入力 (例: a.exe, games/*)</translation>
    </message>
    <message>
        <source>Remove</source>
        <translation>削除</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>キャンセル</translation>
    </message>
</context>
<context>
    <name>customsnipdialog</name>
    <message>
        <source>Custom snip</source>
        <translation>カスタムキャプチャ</translation>
    </message>
    <message>
        <source>Top left:</source>
        <translation>左上:</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>サイズ:</translation>
    </message>
    <message>
        <source>Preset</source>
        <translation>プリセット</translation>
    </message>
    <message>
        <source>Delay:</source>
        <translation>遅延:</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>キャンセル</translation>
    </message>
</context>
<context>
    <name>groupmanager</name>
    <message>
        <source>Manage Groups</source>
        <translation>グループの管理</translation>
    </message>
    <message>
        <source>Image groups:</source>
        <translation>画像グループ:</translation>
    </message>
</context>
<context>
    <name>keybindingdialog</name>
    <message>
        <source>Key Bindings</source>
        <translation>キー操作一覧</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>コピー</translation>
    </message>
</context>
<context>
    <name>newgroup</name>
    <message>
        <source>Create New Group</source>
        <translation>新しいグループの作成</translation>
    </message>
    <message>
        <source>Group name:</source>
        <translation>グループ名:</translation>
    </message>
    <message>
        <source>Activate after creation</source>
        <translation>作成後に切り替える</translation>
    </message>
</context>
<context>
    <name>optionsdialog</name>
    <message>
        <source>General</source>
        <translation>全般</translation>
    </message>
    <message>
        <source>Language:</source>
        <translation>言語:</translation>
    </message>
    <message>
        <source>The interface language of Corvella</source>
        <translation>Corvella の表示言語</translation>
    </message>
    <message>
        <source>Run Corvella when the operating system starts.</source>
        <translation>OS の起動時に Corvella を実行します。</translation>
    </message>
    <message>
        <source>Run on system startup</source>
        <translation>システムの起動時に実行</translation>
    </message>
    <message>
        <source>Run as administrator for startup.</source>
        <translation>自動起動時に管理者として実行します。</translation>
    </message>
    <message>
        <source>As administrator</source>
        <translation>管理者として実行</translation>
    </message>
    <message>
        <source>So that the global hotkeys are effective when the active window has administrator privileges.</source>
        <translation>アクティブウィンドウが管理者権限で動作していても、グローバルショートカットが使えるようになります。</translation>
    </message>
    <message>
        <source>Automatically backup the status of the snipping window as well as the image windows, so that they can be recovered the next time you open Corvella.</source>
        <translation>キャプチャ画面と画像ウィンドウの状態を自動的にバックアップし、次回 Corvella を開いたときに復元できるようにします。</translation>
    </message>
    <message>
        <source>Auto backup</source>
        <translation>自動バックアップ</translation>
    </message>
    <message>
        <source>Improve the response speed of snipping by automatically reloading dlls periodically.</source>
        <translation>DLL を定期的に再読み込みして、キャプチャの応答速度を向上させます。</translation>
    </message>
    <message>
        <source>Keep responsive</source>
        <translation>応答性を維持</translation>
    </message>
    <message>
        <source>Add more commands to the tray menu.</source>
        <translation>トレイメニューにコマンドを追加します。</translation>
    </message>
    <message>
        <source>Enhanced tray menu</source>
        <translation>拡張トレイメニュー</translation>
    </message>
    <message>
        <source>If checked, image windows will not be scaled when moving across screens of different DPIs.
It&apos;s also useful for remote desktop connections to keep window arrangement.</source>
        <translation>オンにすると、DPI の異なる画面間で移動しても画像ウィンドウを拡大縮小しません。
リモートデスクトップ接続でウィンドウの配置を保つのにも役立ちます。</translation>
    </message>
    <message>
        <source>Disable window scaling on high DPI</source>
        <translation>高 DPI でのウィンドウの拡大縮小を無効にする</translation>
    </message>
    <message>
        <source>Log level:</source>
        <translation>ログレベル:</translation>
    </message>
    <message>
        <source>Open log file</source>
        <translation>ログファイルを開く</translation>
    </message>
    <message>
        <source>Configuration Storage</source>
        <translation>設定の保存先</translation>
    </message>
    <message>
        <source>Path:</source>
        <translation>パス:</translation>
    </message>
    <message>
        <source>Open containing folder</source>
        <translation>ファイルのあるフォルダーを開く</translation>
    </message>
    <message>
        <source>Open the config file in your default text editor.</source>
        <translation>デフォルトのテキストエディターで設定ファイルを開きます。</translation>
    </message>
    <message>
        <source>Open</source>
        <translation>開く</translation>
    </message>
    <message>
        <source>Change the location of the config file.</source>
        <translation>設定ファイルの場所を変更します。</translation>
    </message>
    <message>
        <source>Change</source>
        <translation>変更</translation>
    </message>
    <message>
        <source>Hover over an option to see its detailed explanation.</source>
        <translation>項目にポインターを合わせると、詳しい説明が表示されます。</translation>
    </message>
    <message>
        <source>Restore all settings on this page to their default states.</source>
        <translation>このページのすべての設定をデフォルトに戻します。</translation>
    </message>
    <message>
        <source>Restore Defaults</source>
        <translation>デフォルトに戻す</translation>
    </message>
    <message>
        <source>Interface</source>
        <translation>インターフェース</translation>
    </message>
    <message>
        <source>Interface font:</source>
        <translation>表示フォント:</translation>
    </message>
    <message>
        <source>Theme color:</source>
        <translation>テーマカラー:</translation>
    </message>
    <message>
        <source>Tray icon:</source>
        <translation>トレイアイコン:</translation>
    </message>
    <message>
        <source>Use default tray icon.</source>
        <translation>デフォルトのトレイアイコンを使用します。</translation>
    </message>
    <message>
        <source>Auto</source>
        <translation>自動</translation>
    </message>
    <message>
        <source>Use tray icon with custom color.</source>
        <translation>トレイアイコンにカスタムカラーを使用します。</translation>
    </message>
    <message>
        <source>Set the color for the tray icon.</source>
        <translation>トレイアイコンの色を設定します。</translation>
    </message>
    <message>
        <source>Custom</source>
        <translation>カスタム</translation>
    </message>
    <message>
        <source>Follow system theme</source>
        <translation>システムのテーマに合わせる</translation>
    </message>
    <message>
        <source>The theme color of Corvella</source>
        <translation>Corvella のテーマカラー</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>拡大鏡</translation>
    </message>
    <message>
        <source>Show up automatically for:</source>
        <translation>自動で表示:</translation>
    </message>
    <message>
        <source>Normal snip</source>
        <translation>通常のキャプチャ</translation>
    </message>
    <message>
        <source>Super snip</source>
        <translation>スーパーキャプチャ</translation>
    </message>
    <message>
        <source>Color values:</source>
        <translation>カラー値:</translation>
    </message>
    <message>
        <source>No &apos;#&apos;</source>
        <translation>「#」なし</translation>
    </message>
    <message>
        <source>Show HEX values in uppercase</source>
        <translation>HEX 値を大文字で表示</translation>
    </message>
    <message>
        <source>Color space:</source>
        <translation>色空間:</translation>
    </message>
    <message>
        <source>Show:</source>
        <translation>表示:</translation>
    </message>
    <message>
        <source>Grid lines</source>
        <translation>グリッド線</translation>
    </message>
    <message>
        <source>Screen coordinate</source>
        <translation>画面の座標</translation>
    </message>
    <message>
        <source>Usage tips</source>
        <translation>操作のヒント</translation>
    </message>
    <message>
        <source>Magnification level:</source>
        <translation>拡大率:</translation>
    </message>
    <message>
        <source>Toolbar</source>
        <translation>ツールバー</translation>
    </message>
    <message>
        <source>Use separate colors for different shapes</source>
        <translation>図形ごとに別の色を使う</translation>
    </message>
    <message>
        <source>Enable selecting any types of drawn annotations on hovering.
If unchecked, only the active type of annotations can be selected on hovering.</source>
        <translation>ポインターを合わせると、あらゆる種類の注釈を選択できるようにします。
オフの場合は、使用中のツールと同じ種類の注釈だけを選択できます。</translation>
    </message>
    <message>
        <source>Free select</source>
        <translation>自由に選択</translation>
    </message>
    <message>
        <source>Disable reedition for Eraser</source>
        <translation>消しゴムの跡を再編集しない</translation>
    </message>
    <message>
        <source>Show &quot;Share&quot; button</source>
        <translation>「共有」ボタンを表示</translation>
    </message>
    <message>
        <source>Restart Corvella for the change to take effect.
Corvella must not be run as elevated in order to show the &quot;Share&quot; button.</source>
        <translation>変更は Corvella の再起動後に有効になります。
「共有」ボタンを表示するには、Corvella を昇格した権限で実行しないでください。</translation>
    </message>
    <message>
        <source>Number of pen sizes:</source>
        <translation>ペンの太さの数:</translation>
    </message>
    <message>
        <source>Restart Corvella for the change to take effect.</source>
        <translation>変更は Corvella の再起動後に有効になります。</translation>
    </message>
    <message>
        <source>Palette</source>
        <translation>パレット</translation>
    </message>
    <message>
        <source>Number of colors:</source>
        <translation>色の数:</translation>
    </message>
    <message>
        <source>Click or drag the color buttons to customize the palette.</source>
        <translation>色のボタンをクリックまたはドラッグして、パレットをカスタマイズできます。</translation>
    </message>
    <message>
        <source>Apply to</source>
        <translation>適用先</translation>
    </message>
    <message>
        <source>Import from clipboard</source>
        <translation>クリップボードからインポート</translation>
    </message>
    <message>
        <source>Export to clipboard</source>
        <translation>クリップボードにエクスポート</translation>
    </message>
    <message>
        <source>Snip</source>
        <translation>キャプチャ</translation>
    </message>
    <message>
        <source>Display</source>
        <translation>表示</translation>
    </message>
    <message>
        <source>Border width:</source>
        <translation>枠線の幅:</translation>
    </message>
    <message>
        <source>Set the width of the border around the snipping area.</source>
        <translation>キャプチャ範囲を囲む枠線の幅を設定します。</translation>
    </message>
    <message>
        <source>px</source>
        <translation>px</translation>
    </message>
    <message>
        <source>Mask color:</source>
        <translation>マスクの色:</translation>
    </message>
    <message>
        <source>The mask color of snipping</source>
        <translation>キャプチャ時のマスクの色</translation>
    </message>
    <message>
        <source>Show anchors around the snipping area.</source>
        <translation>キャプチャ範囲の周囲にハンドルを表示します。</translation>
    </message>
    <message>
        <source>Show anchors</source>
        <translation>ハンドルを表示</translation>
    </message>
    <message>
        <source>Anchors&apos; border color:</source>
        <translation>ハンドルの枠線の色:</translation>
    </message>
    <message>
        <source>In the magnifier, show:</source>
        <translation>拡大鏡に表示:</translation>
    </message>
    <message>
        <source>Show the mask in the magnifier.</source>
        <translation>拡大鏡にマスクを表示します。</translation>
    </message>
    <message>
        <source>mask</source>
        <translation>マスク</translation>
    </message>
    <message>
        <source>Show the border of the snipping area in the magnifier.</source>
        <translation>拡大鏡にキャプチャ範囲の枠線を表示します。</translation>
    </message>
    <message>
        <source>border</source>
        <translation>枠線</translation>
    </message>
    <message>
        <source>Show the anchors in the magnifier.</source>
        <translation>拡大鏡にハンドルを表示します。</translation>
    </message>
    <message>
        <source>anchors</source>
        <translation>ハンドル</translation>
    </message>
    <message>
        <source>Automatically show the fullscreen cross lines every time you start snipping.</source>
        <translation>キャプチャを始めるたびに、全画面の十字線を自動的に表示します。</translation>
    </message>
    <message>
        <source>Show fullscreen cross lines</source>
        <translation>全画面の十字線を表示</translation>
    </message>
    <message>
        <source>Never show auxiliary lines</source>
        <translation>補助線を表示しない</translation>
    </message>
    <message>
        <source>Show key binding tips</source>
        <translation>キー操作のヒントを表示</translation>
    </message>
    <message>
        <source>Behavior</source>
        <translation>動作</translation>
    </message>
    <message>
        <source>Auto detect the regions of windows when snipping.</source>
        <translation>キャプチャ時にウィンドウの範囲を自動的に検出します。</translation>
    </message>
    <message>
        <source>Auto detect windows</source>
        <translation>ウィンドウを自動検出</translation>
    </message>
    <message>
        <source>Hide the 1x1 region indicator before you decide the snipping region.</source>
        <translation>キャプチャ範囲を決めるまで、1 × 1 の範囲表示を隠します。</translation>
    </message>
    <message>
        <source>Hide 1x1</source>
        <translation>1 × 1 を隠す</translation>
    </message>
    <message>
        <source>Auto detect the regions of UI elements (like buttons and menus) when snipping.</source>
        <translation>キャプチャ時に UI 要素 (ボタンやメニューなど) の範囲を自動的に検出します。</translation>
    </message>
    <message>
        <source>Auto detect UI elements</source>
        <translation>UI 要素を自動検出</translation>
    </message>
    <message>
        <source>You can also temporarily toggle it by pressing the Tab key when snipping.</source>
        <translation>キャプチャ中に Tab キーで一時的に切り替えることもできます。</translation>
    </message>
    <message>
        <source>Capture the cursor by default.</source>
        <translation>デフォルトでカーソルもキャプチャします。</translation>
    </message>
    <message>
        <source>Capture the cursor</source>
        <translation>カーソルをキャプチャ</translation>
    </message>
    <message>
        <source>You can also show/hide the captured cursor via the ` or ! key when snipping.</source>
        <translation>キャプチャ中に ` または ! キーで、カーソルの表示/非表示を切り替えることもできます。</translation>
    </message>
    <message>
        <source>Disable completely</source>
        <translation>完全に無効にする</translation>
    </message>
    <message>
        <source>Check this if you never need cursor capture.
You will gain better response time on entering snipping.</source>
        <translation>カーソルのキャプチャが不要な場合はオンにしてください。
キャプチャの開始が速くなります。</translation>
    </message>
    <message>
        <source>Adjust colors for screenshots taken on HDR monitors</source>
        <translation>HDR モニターのスクリーンショットの色を補正</translation>
    </message>
    <message>
        <source>Quit snipping if any window of other programs is activated.</source>
        <translation>ほかのプログラムのウィンドウがアクティブになったら、キャプチャを終了します。</translation>
    </message>
    <message>
        <source>Quit snipping if any other window is activated</source>
        <translation>ほかのウィンドウがアクティブになったらキャプチャを終了</translation>
    </message>
    <message>
        <source>Disable masking when File Dialog is shown</source>
        <translation>ファイルダイアログの表示中はマスクを無効にする</translation>
    </message>
    <message>
        <source>Default annotation:</source>
        <translation>デフォルトの注釈ツール:</translation>
    </message>
    <message>
        <source>Max number of history areas:</source>
        <translation>範囲の履歴の最大数:</translation>
    </message>
    <message>
        <source>Loop</source>
        <translation>ループ</translation>
    </message>
    <message>
        <source>Max number of history records:</source>
        <translation>キャプチャの履歴の最大数:</translation>
    </message>
    <message>
        <source>Set the max number of history records for snipping, which are stored in history/snip.</source>
        <translation>キャプチャの履歴の最大数を設定します。履歴は history/snip に保存されます。</translation>
    </message>
    <message>
        <source>Include unsaved screenshots</source>
        <translation>未保存のスクリーンショットを含める</translation>
    </message>
    <message>
        <source>Sound Effect</source>
        <translation>効果音</translation>
    </message>
    <message>
        <source>Sound file:</source>
        <translation>サウンドファイル:</translation>
    </message>
    <message>
        <source>Play</source>
        <translation>再生</translation>
    </message>
    <message>
        <source>When:</source>
        <translation>タイミング:</translation>
    </message>
    <message>
        <source>Play a sound effect if a screenshot is saved to clipboard.</source>
        <translation>スクリーンショットをクリップボードにコピーしたときに効果音を再生します。</translation>
    </message>
    <message>
        <source>Copy to clipboard</source>
        <translation>クリップボードにコピー</translation>
    </message>
    <message>
        <source>Play a sound effect if a screenshot is saved via Quick Save.</source>
        <translation>クイック保存でスクリーンショットを保存したときに効果音を再生します。</translation>
    </message>
    <message>
        <source>Quick Save</source>
        <translation>クイック保存</translation>
    </message>
    <message>
        <source>Pick a sound file (.wav).</source>
        <translation>サウンドファイル (.wav) を選択します。</translation>
    </message>
    <message>
        <source>Keys</source>
        <translation>キー</translation>
    </message>
    <message>
        <source>Disable mouse scrolling</source>
        <translation>マウスホイールを無効にする</translation>
    </message>
    <message>
        <source>Ask for confirmation when Esc is pressed</source>
        <translation>Esc キーを押したときに確認する</translation>
    </message>
    <message>
        <source>Ignore simulated &quot;Copy&quot; commands from other programs</source>
        <translation>ほかのプログラムが送信した「コピー」コマンドを無視</translation>
    </message>
    <message>
        <source>Ignore Win key:</source>
        <translation>Win キーを無視:</translation>
    </message>
    <message>
        <source>Ignore the left Windows key when snipping.</source>
        <translation>キャプチャ中は左の Windows キーを無視します。</translation>
    </message>
    <message>
        <source>Left</source>
        <translation>左</translation>
    </message>
    <message>
        <source>Ignore the right Windows key when snipping.</source>
        <translation>キャプチャ中は右の Windows キーを無視します。</translation>
    </message>
    <message>
        <source>Right</source>
        <translation>右</translation>
    </message>
    <message>
        <source>Actions</source>
        <translation>アクション</translation>
    </message>
    <message>
        <source>Double-click:</source>
        <translation>ダブルクリック:</translation>
    </message>
    <message>
        <source>Which action to perform for double-click when snipping.</source>
        <translation>キャプチャ中のダブルクリックで実行するアクションです。</translation>
    </message>
    <message>
        <source>then</source>
        <translation>その後</translation>
    </message>
    <message>
        <source>quit snipping</source>
        <translation>キャプチャを終了</translation>
    </message>
    <message>
        <source>Middle-click:</source>
        <translation>中クリック:</translation>
    </message>
    <message>
        <source>Which action to perform for middle-click when snipping.</source>
        <translation>キャプチャ中の中クリックで実行するアクションです。</translation>
    </message>
    <message>
        <source>&apos;Enter&apos; key:</source>
        <translation>Enter キー:</translation>
    </message>
    <message>
        <source>Which action to perform for pressing &apos;Enter&apos; when snipping.</source>
        <translation>キャプチャ中に Enter キーを押したときに実行するアクションです。</translation>
    </message>
    <message>
        <source>Paste</source>
        <translation>貼り付け</translation>
    </message>
    <message>
        <source>Let new image windows have shadows.
You can also find this option in the context menu of individual image window.</source>
        <translation>新しい画像ウィンドウに影を付けます。
この項目は各画像ウィンドウのコンテキストメニューにもあります。</translation>
    </message>
    <message>
        <source>Window shadow</source>
        <translation>ウィンドウの影</translation>
    </message>
    <message>
        <source>Set the color of the window shadow.</source>
        <translation>ウィンドウの影の色を設定します。</translation>
    </message>
    <message>
        <source>Enable hotkeys on the context menu of image windows.</source>
        <translation>画像ウィンドウのコンテキストメニューでアクセスキーを有効にします。</translation>
    </message>
    <message>
        <source>Mnemonics on the context menu</source>
        <translation>コンテキストメニューのアクセスキー</translation>
    </message>
    <message>
        <source>Default background mode:</source>
        <translation>デフォルトの背景モード:</translation>
    </message>
    <message>
        <source>Default opacity:</source>
        <translation>デフォルトの不透明度:</translation>
    </message>
    <message>
        <source>Set the default opacity for new image windows.
Range: 10 - 100</source>
        <translation>新しい画像ウィンドウのデフォルトの不透明度を設定します。
範囲: 10 - 100</translation>
    </message>
    <message>
        <source>Max window size:</source>
        <translation>ウィンドウの最大サイズ:</translation>
    </message>
    <message>
        <source>Fast thumbnail size:</source>
        <translation>クイックサムネイルのサイズ:</translation>
    </message>
    <message>
        <source>If the source is a screenshot, show it where you snipped.
If disabled, it would always be shown at the center of the primary screen.</source>
        <translation>スクリーンショットの場合は、キャプチャした位置に表示します。
無効にすると、常にプライマリ画面の中央に表示します。</translation>
    </message>
    <message>
        <source>Use snipping position</source>
        <translation>キャプチャした位置を使う</translation>
    </message>
    <message>
        <source>If not checked, zoom to the top-left corner.</source>
        <translation>オフの場合は、左上隅を基準にズームします。</translation>
    </message>
    <message>
        <source>Zoom at mouse position</source>
        <translation>マウスの位置を中心にズーム</translation>
    </message>
    <message>
        <source>This may cause flickers.</source>
        <translation>ちらつくことがあります。</translation>
    </message>
    <message>
        <source>Let new images use smooth scaling when zooming.
You can also find this option in the context menu of individual image window.</source>
        <translation>新しい画像のズーム時に滑らかに拡大縮小します。
この項目は各画像ウィンドウのコンテキストメニューにもあります。</translation>
    </message>
    <message>
        <source>Smooth scaling</source>
        <translation>滑らかに拡大縮小</translation>
    </message>
    <message>
        <source>Pin on all virtual desktops</source>
        <translation>すべての仮想デスクトップにピン留め</translation>
    </message>
    <message>
        <source>Let the &apos;reset&apos; operation work on thumbnail too.</source>
        <translation>「リセット」操作をサムネイルにも適用します。</translation>
    </message>
    <message>
        <source>Reset on thumbnail</source>
        <translation>サムネイルもリセット</translation>
    </message>
    <message>
        <source>Let the image window be translucent if its border is flashing.</source>
        <translation>枠線の点滅中は画像ウィンドウを半透明にします。</translation>
    </message>
    <message>
        <source>Translucent when flashing</source>
        <translation>点滅中は半透明にする</translation>
    </message>
    <message>
        <source>Flash the image windows after you have switched to another image group.</source>
        <translation>別の画像グループに切り替えた後、画像ウィンドウを点滅させます。</translation>
    </message>
    <message>
        <source>Flash after switching to another group</source>
        <translation>別のグループに切り替えた後に点滅</translation>
    </message>
    <message>
        <source>When you paste, automatically hide all image windows, if any image window is currently flashing.</source>
        <translation>貼り付け時に点滅中の画像ウィンドウがあれば、すべての画像ウィンドウを自動的に隠します。</translation>
    </message>
    <message>
        <source>Hide all images if you paste when any image is flashing</source>
        <translation>画像の点滅中に貼り付けたら、すべての画像を隠す</translation>
    </message>
    <message>
        <source>If not checked, the original window will be automatically hidden for drag-and-drop.</source>
        <translation>オフの場合は、ドラッグ＆ドロップ時に元のウィンドウを自動的に隠します。</translation>
    </message>
    <message>
        <source>Preserve the original window for drag-and-drop</source>
        <translation>ドラッグ＆ドロップ時に元のウィンドウを残す</translation>
    </message>
    <message>
        <source>Hide all image windows when File Dialog is shown</source>
        <translation>ファイルダイアログの表示中はすべての画像ウィンドウを隠す</translation>
    </message>
    <message>
        <source>Ask for confirmation on closing multiple images</source>
        <translation>複数の画像を閉じるときに確認する</translation>
    </message>
    <message>
        <source>Ask for confirmation on destroying multiple images</source>
        <translation>複数の画像を破棄するときに確認する</translation>
    </message>
    <message>
        <source>When a new image is pasted:</source>
        <translation>新しい画像を貼り付けたとき:</translation>
    </message>
    <message>
        <source>Let the border of a new image window flash.</source>
        <translation>新しい画像ウィンドウの枠線を点滅させます。</translation>
    </message>
    <message>
        <source>Flash</source>
        <translation>点滅</translation>
    </message>
    <message>
        <source>Let the new image window gain keyboard focus.</source>
        <translation>新しい画像ウィンドウにキーボードフォーカスを移します。</translation>
    </message>
    <message>
        <source>Activate</source>
        <translation>アクティブにする</translation>
    </message>
    <message>
        <source>Max recoverable closed images:</source>
        <translation>復元できる閉じた画像の最大数:</translation>
    </message>
    <message>
        <source>A closed image window can be recovered by another pasting if the number of closed images does not reach the limit.
When the limit is reached, the oldest one will be destroyed.</source>
        <translation>閉じた画像の数が上限に達していなければ、もう一度貼り付けて画像ウィンドウを復元できます。
上限に達すると、最も古いものが破棄されます。</translation>
    </message>
    <message>
        <source>Conversion</source>
        <translation>変換</translation>
    </message>
    <message>
        <source>Text to Image</source>
        <translation>テキストを画像に変換</translation>
    </message>
    <message>
        <source>Always treat text as plain text when converting text to image.</source>
        <translation>テキストを画像に変換するときに、常にプレーンテキストとして扱います。</translation>
    </message>
    <message>
        <source>Always ignore HTML formats</source>
        <translation>HTML の書式を常に無視</translation>
    </message>
    <message>
        <source>If you copy an image file, the first paste will show the image, the second paste will show the file path.
If you copy a non-image file, a paste will immediately show the file path.
If this option is checked, the above features will be disabled.</source>
        <translation>画像ファイルをコピーした場合、1 回目の貼り付けで画像を、2 回目の貼り付けでファイルパスを表示します。
画像以外のファイルをコピーした場合、貼り付けるとすぐにファイルパスを表示します。
この項目をオンにすると、上記の機能は無効になります。</translation>
    </message>
    <message>
        <source>Never paste file paths</source>
        <translation>ファイルパスを貼り付けない</translation>
    </message>
    <message>
        <source>Page margin:</source>
        <translation>余白:</translation>
    </message>
    <message>
        <source>The blank space around the text</source>
        <translation>テキストの周囲の余白</translation>
    </message>
    <message>
        <source>Max width:</source>
        <translation>最大幅:</translation>
    </message>
    <message>
        <source>The max width of the image converted from text</source>
        <translation>テキストから変換した画像の最大幅</translation>
    </message>
    <message>
        <source>Font:</source>
        <translation>フォント:</translation>
    </message>
    <message>
        <source>The font used for plain text conversion</source>
        <translation>プレーンテキストの変換に使うフォント</translation>
    </message>
    <message>
        <source>Colors:</source>
        <translation>色:</translation>
    </message>
    <message>
        <source>The background color used for plain text conversion</source>
        <translation>プレーンテキストの変換に使う背景色</translation>
    </message>
    <message>
        <source>Background</source>
        <translation>背景</translation>
    </message>
    <message>
        <source>The text color used for plain text conversion</source>
        <translation>プレーンテキストの変換に使う文字色</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>テキスト</translation>
    </message>
    <message>
        <source>Text-to-image conversion preview</source>
        <translation>テキストを画像に変換した結果のプレビュー</translation>
    </message>
    <message>
        <source>Output</source>
        <translation>出力</translation>
    </message>
    <message>
        <source>File</source>
        <translation>ファイル</translation>
    </message>
    <message>
        <source>Image quality:</source>
        <translation>画質:</translation>
    </message>
    <message>
        <source>Set the default output image quality.</source>
        <translation>出力する画像のデフォルトの画質を設定します。</translation>
    </message>
    <message>
        <source>Range: 0 to 100 or -1.
Specify 0 to obtain small compressed files, 100 for large uncompressed files.
Specify -1 to let Corvella decide for you.</source>
        <translation>範囲: 0 ～ 100 または -1。
0 は圧縮した小さいファイル、100 は無圧縮の大きいファイルになります。
-1 にすると Corvella が自動的に決めます。</translation>
    </message>
    <message>
        <source>Manual Save</source>
        <translation>手動保存</translation>
    </message>
    <message>
        <source>File name:</source>
        <translation>ファイル名:</translation>
    </message>
    <message>
        <source>Preview:</source>
        <translation>プレビュー:</translation>
    </message>
    <message>
        <source>Remember last used image extension</source>
        <translation>前回使用した画像の拡張子を記憶</translation>
    </message>
    <message>
        <source>Show notification</source>
        <translation>通知を表示</translation>
    </message>
    <message>
        <source>Browse the quick save folder.</source>
        <translation>クイック保存のフォルダーを開きます。</translation>
    </message>
    <message>
        <source>Open Folder</source>
        <translation>フォルダーを開く</translation>
    </message>
    <message>
        <source>Change the quick save folder.</source>
        <translation>クイック保存のフォルダーを変更します。</translation>
    </message>
    <message>
        <source>Change Folder</source>
        <translation>フォルダーを変更</translation>
    </message>
    <message>
        <source>Auto Save</source>
        <translation>自動保存</translation>
    </message>
    <message>
        <source>Automatically save every screenshot will be saved to this folder.</source>
        <translation>すべてのスクリーンショットをこのフォルダーに自動保存します。</translation>
    </message>
    <message>
        <source>Browse the auto save folder.</source>
        <translation>自動保存のフォルダーを開きます。</translation>
    </message>
    <message>
        <source>Change the auto save folder.</source>
        <translation>自動保存のフォルダーを変更します。</translation>
    </message>
    <message>
        <source>Naming Rules</source>
        <translation>命名規則</translation>
    </message>
    <message>
        <source>Clipboard</source>
        <translation>クリップボード</translation>
    </message>
    <message>
        <source>Copy as Windows Bitmap:</source>
        <translation>Windows ビットマップとしてコピー:</translation>
    </message>
    <message>
        <source>Let the image be copied as Windows Bitmap, so that you
can then paste it into some special applications.
However, in the meantime, the alpha channel of the image is lost.</source>
        <translation>画像を Windows ビットマップとしてコピーし、
一部の特殊なアプリケーションに貼り付けられるようにします。
ただし、画像のアルファチャンネルは失われます。</translation>
    </message>
    <message>
        <source>Screenshot</source>
        <translation>スクリーンショット</translation>
    </message>
    <message>
        <source>Image windows</source>
        <translation>画像ウィンドウ</translation>
    </message>
    <message>
        <source>Copy image as file:</source>
        <translation>画像をファイルとしてコピー:</translation>
    </message>
    <message>
        <source>Always</source>
        <translation>常に</translation>
    </message>
    <message>
        <source>Disable</source>
        <translation>無効</translation>
    </message>
    <message>
        <source>Text Recognition</source>
        <translation>文字認識</translation>
    </message>
    <message>
        <source>Play sound on completion</source>
        <translation>完了時に音を鳴らす</translation>
    </message>
    <message>
        <source>OCR engine:</source>
        <translation>OCR エンジン:</translation>
    </message>
    <message>
        <source>Preferred language:</source>
        <translation>優先する言語:</translation>
    </message>
    <message>
        <source>* Requires Windows 10 version 1903 or higher</source>
        <translation>* Windows 10 バージョン 1903 以降が必要です</translation>
    </message>
    <message>
        <source>* Requires macOS 12  (Monterey) or later</source>
        <translation>* macOS 12 (Monterey) 以降が必要です</translation>
    </message>
    <message>
        <source>API:</source>
        <translation>API:</translation>
    </message>
    <message>
        <source>API key:</source>
        <translation>API キー:</translation>
    </message>
    <message>
        <source>Secret key:</source>
        <translation>シークレットキー:</translation>
    </message>
    <message>
        <source>Secret id:</source>
        <translation>シークレット ID:</translation>
    </message>
    <message>
        <source>Engine:</source>
        <translation>エンジン:</translation>
    </message>
    <message>
        <source>Executable:</source>
        <translation>実行ファイル:</translation>
    </message>
    <message>
        <source>Options:</source>
        <translation>オプション:</translation>
    </message>
    <message>
        <source>* Requires installation of &lt;a href=&quot;https://tesseract-ocr.github.io&quot;&gt;Tesseract-OCR&lt;/a&gt;</source>
        <translation>* &lt;a href=&quot;https://tesseract-ocr.github.io&quot;&gt;Tesseract-OCR&lt;/a&gt; のインストールが必要です</translation>
    </message>
    <message>
        <source>Control</source>
        <translation>操作</translation>
    </message>
    <message>
        <source>Global Hotkeys</source>
        <translation>グローバルショートカット</translation>
    </message>
    <message>
        <source>Add custom hotkey</source>
        <translation>カスタムショートカットを追加</translation>
    </message>
    <message>
        <source>Add new command</source>
        <translation>新しいコマンドを追加</translation>
    </message>
    <message>
        <source>Super Snip</source>
        <translation>スーパーキャプチャ</translation>
    </message>
    <message>
        <source>In-App Shortcuts</source>
        <translation>アプリ内ショートカット</translation>
    </message>
    <message>
        <source>Key Bindings</source>
        <translation>キー操作一覧</translation>
    </message>
    <message>
        <source>Mouse</source>
        <translation>マウス</translation>
    </message>
    <message>
        <source>Image Operations</source>
        <translation>画像の操作</translation>
    </message>
    <message>
        <source>Zoom:</source>
        <translation>ズーム:</translation>
    </message>
    <message>
        <source>or</source>
        <translation>または</translation>
    </message>
    <message>
        <source>Adjust opacity:</source>
        <translation>不透明度の調整:</translation>
    </message>
    <message>
        <source>Close image:</source>
        <translation>画像を閉じる:</translation>
    </message>
    <message>
        <source>Reset image:</source>
        <translation>画像をリセット:</translation>
    </message>
    <message>
        <source>Fast thumbnail:</source>
        <translation>クイックサムネイル:</translation>
    </message>
    <message>
        <source>Copy text:</source>
        <translation>テキストをコピー:</translation>
    </message>
    <message>
        <source>Selection thumbnail:</source>
        <translation>選択範囲のサムネイル:</translation>
    </message>
    <message>
        <source>* If conflicted, the upper operation will be matched</source>
        <translation>* 競合する場合は、上にある操作が優先されます</translation>
    </message>
    <message>
        <source>Tray Icon</source>
        <translation>トレイアイコン</translation>
    </message>
    <message>
        <source>Left click:</source>
        <translation>左クリック:</translation>
    </message>
    <message>
        <source>Presets</source>
        <translation>プリセット</translation>
    </message>
    <message>
        <source>Middle click:</source>
        <translation>中クリック:</translation>
    </message>
    <message>
        <source>Right click:</source>
        <translation>右クリック:</translation>
    </message>
    <message>
        <source>Hot Corner</source>
        <translation>ホットコーナー</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>有効にする</translation>
    </message>
    <message>
        <source>Corner size:</source>
        <translation>コーナーのサイズ:</translation>
    </message>
    <message>
        <source>Trigger delay:</source>
        <translation>反応するまでの時間:</translation>
    </message>
    <message>
        <source>ms</source>
        <translation>ミリ秒</translation>
    </message>
    <message>
        <source>Check interval:</source>
        <translation>確認の間隔:</translation>
    </message>
    <message>
        <source>Ignored list:</source>
        <translation>除外リスト:</translation>
    </message>
    <message>
        <source>Enter executable names/paths separated by commas (e.g. a.exe, games/*)</source>
        <translation>実行ファイルの名前またはパスをカンマ区切りで入力 (例: a.exe, games/*)</translation>
    </message>
    <message>
        <source>Function</source>
        <translation>機能</translation>
    </message>
    <message>
        <source>Top left:</source>
        <translation>左上:</translation>
    </message>
    <message>
        <source>Top right:</source>
        <translation>右上:</translation>
    </message>
    <message>
        <source>Bottom left:</source>
        <translation>左下:</translation>
    </message>
    <message>
        <source>Bottom right:</source>
        <translation>右下:</translation>
    </message>
    <message>
        <source>Update</source>
        <translation>更新</translation>
    </message>
    <message>
        <source>Be the first to test new features of Corvella!</source>
        <translation>Corvella の新機能をいち早く試せます！</translation>
    </message>
    <message>
        <source>Include beta builds</source>
        <translation>ベータ版を含める</translation>
    </message>
    <message>
        <source>Beta versions may contain more bugs.
Please report to the developer if you find any.</source>
        <translation>ベータ版には不具合が多く含まれる場合があります。
見つけた場合は開発者に報告してください。</translation>
    </message>
    <message>
        <source>Check for updates on startup</source>
        <translation>起動時に更新を確認</translation>
    </message>
    <message>
        <source>Delay:</source>
        <translation>遅延:</translation>
    </message>
    <message>
        <source>s</source>
        <translation>秒</translation>
    </message>
    <message>
        <source>Every</source>
        <translation>定期的に確認</translation>
    </message>
    <message>
        <source>h</source>
        <translation>時間ごと</translation>
    </message>
    <message>
        <source>Proxy</source>
        <translation>プロキシ</translation>
    </message>
    <message>
        <source>Proxy type:</source>
        <translation>プロキシの種類:</translation>
    </message>
    <message>
        <source>Server:</source>
        <translation>サーバー:</translation>
    </message>
    <message>
        <source>Proxy server requires password</source>
        <translation>プロキシサーバーにパスワードが必要</translation>
    </message>
    <message>
        <source>Username:</source>
        <translation>ユーザー名:</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>パスワード:</translation>
    </message>
    <message>
        <source>Check for updates</source>
        <translation>更新を確認</translation>
    </message>
    <message>
        <source>About</source>
        <translation>情報</translation>
    </message>
    <message>
        <source>Version</source>
        <translation>バージョン</translation>
    </message>
    <message>
        <source>Open source software used in Corvella</source>
        <translation>Corvella で使用しているオープンソースソフトウェア</translation>
    </message>
    <message>
        <source>Licenses</source>
        <translation>ライセンス</translation>
    </message>
    <message>
        <source>Rate</source>
        <translation>評価</translation>
    </message>
    <message>
        <source>Contact:</source>
        <translation>連絡先:</translation>
    </message>
</context>
<context>
    <name>outputoptionswidget</name>
    <message>
        <source>Output Options:</source>
        <translation>出力オプション:</translation>
    </message>
    <message>
        <source>Shadow:</source>
        <translation>影:</translation>
    </message>
    <message>
        <source>Border:</source>
        <translation>枠線:</translation>
    </message>
</context>
<context>
    <name>paintbar0</name>
    <message>
        <source>Undo (Ctrl+Z)</source>
        <translation>元に戻す (Ctrl+Z)</translation>
    </message>
    <message>
        <source>Quit snipping (Esc)</source>
        <translation>キャプチャを終了 (Esc)</translation>
    </message>
    <message>
        <source>Share</source>
        <translation>共有</translation>
    </message>
    <message>
        <source>Pin to screen (Ctrl+T)</source>
        <translation>画面にピン留め (Ctrl+T)</translation>
    </message>
    <message>
        <source>Save to file (Ctrl+S)</source>
        <translation>ファイルに保存 (Ctrl+S)</translation>
    </message>
    <message>
        <source>Copy to clipboard (Ctrl+C)</source>
        <translation>クリップボードにコピー (Ctrl+C)</translation>
    </message>
    <message>
        <source>Finish edit (Esc)</source>
        <translation>編集を完了 (Esc)</translation>
    </message>
</context>
<context>
    <name>paintbar1</name>
    <message>
        <source>Filled ellipse</source>
        <translation>塗りつぶした楕円</translation>
    </message>
    <message>
        <source>Fill with stroke</source>
        <translation>枠線付きの塗りつぶし</translation>
    </message>
    <message>
        <source>Font family</source>
        <translation>フォント</translation>
    </message>
    <message>
        <source>Font scale</source>
        <translation>文字の大きさ</translation>
    </message>
    <message>
        <source>Line start</source>
        <translation>線の始点</translation>
    </message>
    <message>
        <source>Pen style</source>
        <translation>ペンのスタイル</translation>
    </message>
    <message>
        <source>Line end</source>
        <translation>線の終点</translation>
    </message>
</context>
<context>
    <name>textinputdialog</name>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>キャンセル</translation>
    </message>
</context>
<context>
    <name>tipsdialog</name>
    <message>
        <source>Tips:</source>
        <translation>ヒント:</translation>
    </message>
</context>
<context>
    <name>updatedialog</name>
    <message>
        <source>Your version:</source>
        <translation>使用中のバージョン:</translation>
    </message>
    <message>
        <source>Last check:</source>
        <translation>前回の確認:</translation>
    </message>
    <message>
        <source>Latest version:</source>
        <translation>最新バージョン:</translation>
    </message>
    <message>
        <source>Loading release notes...</source>
        <translation>リリースノートを読み込んでいます...</translation>
    </message>
    <message>
        <source>Download and install updates</source>
        <translation>更新をダウンロードしてインストール</translation>
    </message>
</context>
<context>
    <name>zoominputdialog</name>
    <message>
        <source>Zoom Image</source>
        <translation>画像のズーム</translation>
    </message>
    <message>
        <source>Zoom:</source>
        <translation>ズーム:</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>サイズ:</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>キャンセル</translation>
    </message>
</context>
</TS>
