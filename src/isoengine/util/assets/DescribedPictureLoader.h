#pragma once

#include "ui/assets/AssetLoader.h"

/// Loads a picture and the text that says what is where in it, and makes one thing of them. One at a time: a
/// later request takes the place of the one before.
///
/// The listener hears exactly once of each request that isn't cancelled: of what was made, under the
/// description's address, or of an error, under the address of the file that failed.
class DescribedPictureLoader : public Object, public IAssetListener {
public:
    void cancel();

    void assetLoaded(const QString& url, const Value& resource) override;
    void assetError(const QString& url) override;

protected:
    struct Request {
        QString name; // the description's address as it was asked for
        QString description, picture; // addresses of the files
        Weak<IAssetListener> listener; // which mostly holds the loader
        Value descriptionFile, pictureFile; // as they come in
    };
    void load(const Request& request);
    /// An error says that the description is no good.
    virtual Ref<Object> combine(const Request& request) = 0;

private:
    void finish();

    Request m_request;
};
