/// What any program with such a window costs: one black picture, and the end.
#include <QGuiApplication>
#include <QOpenGLPaintDevice>
#include <QOpenGLWindow>
#include <QPainter>

class EmptyWindow : public QOpenGLWindow {
protected:
    void paintGL() override
    {
        QOpenGLPaintDevice device(size());
        QPainter(&device).fillRect(QRect(QPoint(), size()), Qt::black);
        QMetaObject::invokeMethod(qApp, &QGuiApplication::quit, Qt::QueuedConnection);
    }
};

int main(int count, char** arguments)
{
    const QGuiApplication application(count, arguments);
    EmptyWindow window;
    window.resize(1366, 768);
    window.show();
    return QGuiApplication::exec();
}
