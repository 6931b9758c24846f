#pragma once

#include <QDialog>

class QLabel;
class QPushButton;
class QScreen;
class QTextBrowser;

// The licences of the software that this program is built with.
class LicenseDialog : public QDialog
{
    Q_OBJECT

public:
    explicit LicenseDialog(QWidget *parent = nullptr);

    static void showDialog();

public slots:
    void retranslateUi();
    void fitSize(QScreen *screen = nullptr); // null: by the scale of the interface
    void updateHtmlStyle();

private:
    void buildForm();

    QLabel *m_caption;
    QTextBrowser *m_browser;
    QPushButton *m_aboutQt;
    QPushButton *m_ok;
    QString m_notices;
};
